import { type Ref, type RefObject, useImperativeHandle } from 'react'

interface VirtualTriggerProps {
  /** The real trigger, which was rendered before Radix was loaded. */
  trigger: RefObject<HTMLElement | null>
  open: boolean
  ref?: Ref<HTMLElement>
}

/** Renders nothing, and passes the real trigger to Radix as its anchor. */
export function VirtualTrigger({ trigger, open, ref }: VirtualTriggerProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the trigger may have been remounted by the next opening
  useImperativeHandle(ref, () => trigger.current as HTMLElement, [trigger, open])
  return null
}
