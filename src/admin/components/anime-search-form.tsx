import { Search } from 'lucide-react'
import { type ComponentProps, type FormEvent, type ReactNode, useState } from 'react'
import { trimText } from '@/shared/contracts/tables/text'
import { Button } from '@/shared/ui/controls/button'
import { Input } from '@/shared/ui/controls/input'

interface AnimeSearchFormProps {
  /** The field's id. */
  id: string
  /** Called on submit, not while typing. */
  onSearch: (text: string) => void
  /** Marks the field as invalid and points to the reason. */
  invalidProps?: Pick<ComponentProps<'input'>, 'aria-invalid' | 'aria-describedby'>
  /** Further fields, and filters that apply at once. */
  children: ReactNode
}

export function AnimeSearchForm({ id, onSearch, invalidProps, children }: AnimeSearchFormProps) {
  const [text, setText] = useState('')
  const submit = (event: FormEvent) => {
    event.preventDefault()
    onSearch(trimText(text))
  }
  return (
    <form className="admin-search" onSubmit={submit}>
      <div className="field">
        <label htmlFor={id}>Название аниме</label>
        <div className="input-icon">
          <Search className="icon" />
          <Input
            {...invalidProps}
            id={id}
            placeholder="Поиск по названию"
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </div>
      </div>
      {children}
      <Button type="submit" variant="secondary">
        Найти
      </Button>
    </form>
  )
}
