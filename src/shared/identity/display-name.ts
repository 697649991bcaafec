interface Named {
  name: string | null
  username: string | null
}

/** Direction marks in a name could reverse the text around it. */
export function withoutDirectionMarks(name: string): string {
  return name.replace(/[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g, '')
}

export function displayNameOf({ name, username }: Named, fallback = 'Пользователь'): string {
  return withoutDirectionMarks(name || username || fallback)
}
