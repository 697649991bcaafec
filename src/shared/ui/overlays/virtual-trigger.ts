import { type Ref, type RefObject, useImperativeHandle } from 'react'

interface VirtualTriggerProps {
  /** The trigger that has been on the page since the first picture. */
  trigger: RefObject<HTMLElement | null>
  open: boolean
  ref?: Ref<HTMLElement>
}

/** Stands where the toolkit expects its trigger, and shows it the real one instead. */
export function VirtualTrigger({ trigger, open, ref }: VirtualTriggerProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: by the next opening the trigger may have been drawn anew
  useImperativeHandle(ref, () => trigger.current as HTMLElement, [trigger, open])
  return null
}
