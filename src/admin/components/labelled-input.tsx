/*
 * Puts a label above an input and links the two by id, the caller's if there is one.
 */
import { type ComponentProps, useId } from 'react'
import { Input } from '@/shared/ui/controls/input'

export function LabelledInput({ label, ...props }: ComponentProps<'input'> & { label: string }) {
  const ownId = useId()
  // `id` is set after the spread below, otherwise an explicitly undefined `props.id` would erase
  // the generated one.
  const id = props.id ?? ownId
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <Input {...props} id={id} />
    </div>
  )
}
