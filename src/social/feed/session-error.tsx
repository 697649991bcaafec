/** The dialog about the failed session check offers a retry. */
export function SessionError() {
  return (
    <p role="alert" className="error">
      Не удалось загрузить данные. Попробуйте ещё раз.
    </p>
  )
}
