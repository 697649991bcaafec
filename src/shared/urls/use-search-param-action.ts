import { useEffect, useEffectEvent, useRef } from 'react'
import { useSearchParams } from 'react-router'

/** Runs `act` for a search parameter, and removes the parameter from the URL once `act` returns true. */
export function useSearchParamAction(name: string, act: (value: string) => boolean): void {
  const [parameters, setParameters] = useSearchParams()
  const value = parameters.get(name)
  const handled = useRef<string>(null)
  const handle = useEffectEvent((requested: string) => {
    if (!act(requested)) return
    handled.current = requested
    const rest = new URLSearchParams(parameters)
    rest.delete(name)
    setParameters(rest, { replace: true })
  })
  useEffect(() => {
    if (value === null) handled.current = null
    else if (value !== handled.current) handle(value)
  }, [value])
}
