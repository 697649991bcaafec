/*
 * Shows the text controls in the states a form can put them in: filled, empty with a hint,
 * invalid, disabled, with an icon, as a file picker and as a multi-line note. The section holds no
 * state: inputs with text use defaultValue, so the browser keeps what is typed.
 */
import { AtSign } from 'lucide-react'
import { Input } from '@/shared/ui/controls/input'
import { Textarea } from '@/shared/ui/controls/textarea'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 30

export default function Fields() {
  // Labels, hints and errors are tied to their inputs by id, so each id must stay unique on the
  // whole page where this is rendered. The invalid state is set by hand, not computed: "ми" has 2
  // characters, below the 3 its error text asks for.
  return (
    <section>
      <SectionHeader title="Поля" />
      <div className="cols">
        <div className="field">
          <label htmlFor="name">Имя</label>
          <Input id="name" defaultValue="Мика" />
        </div>
        <div className="field">
          <label htmlFor="bio">О себе</label>
          <Input id="bio" placeholder="Расскажите немного о себе..." aria-describedby="bio-hint" />
          <p className="hint" id="bio-hint">
            До 500 символов
          </p>
        </div>
        <div className="field">
          <label htmlFor="username">Имя пользователя</label>
          <Input id="username" defaultValue="ми" aria-invalid aria-describedby="username-error" />
          <p className="error" id="username-error">
            Имя пользователя: 3–24 символа, только буквы, цифры и _
          </p>
        </div>
        <div className="field">
          <label htmlFor="mail">Почта</label>
          <Input id="mail" defaultValue="mika@example.org" disabled />
        </div>
        <div className="field">
          <label htmlFor="handle">Юзернейм</label>
          <div className="input-icon">
            <AtSign className="icon" />
            <Input id="handle" defaultValue="mika_draws" />
          </div>
        </div>
        <div className="field">
          <label htmlFor="picture">Картинка</label>
          <Input id="picture" type="file" />
        </div>
        <div className="field">
          <label htmlFor="note">Заметка</label>
          <Textarea id="note" placeholder="Что вам запомнилось?" />
        </div>
      </div>
    </section>
  )
}
