interface Named {
  name: string | null
  username: string | null
}

/** What a person is called where there is room for one name. */
export function displayNameOf({ name, username }: Named, fallback = 'Пользователь'): string {
  return name || username || fallback
}

/** Where a person's profile is; somebody who hasn't chosen a username has none. */
export function profileRouteOf(username: string | null): string | null {
  return username && `/user/${encodeURIComponent(username)}`
}
