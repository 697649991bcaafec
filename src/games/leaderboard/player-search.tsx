/*
 * A search field that passes its text to onSearch. Typing changes just the local text, so the
 * ranking is not queried at each key press.
 */
import { Search } from 'lucide-react'
import { useState } from 'react'
import { searchLimits } from '@/shared/contracts/tables/search'
import { trimText } from '@/shared/contracts/tables/text'
import { Button } from '@/shared/ui/controls/button'
import { Input } from '@/shared/ui/controls/input'

/** Searches when the form is submitted. Clearing the field shows all players again. */
export function PlayerSearch({ onSearch }: { onSearch: (query: string) => void }) {
  const [text, setText] = useState('')
  return (
    <search className="flex max-w-88 flex-[1_1_16rem]">
      <form
        className="flex grow gap-2"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page.
          event.preventDefault()
          onSearch(trimText(text))
        }}
      >
        <Input
          aria-label="Найти игрока по нику"
          placeholder="Найти игрока по нику"
          maxLength={searchLimits.maxLength}
          value={text}
          onChange={({ target }) => {
            setText(target.value)
            // Covers just a truly empty field; text made of spaces waits for the submit.
            if (target.value === '') onSearch('')
          }}
        />
        <Button type="submit" variant="secondary" size="icon" aria-label="Найти игрока">
          <Search className="icon" />
        </Button>
      </form>
    </search>
  )
}
