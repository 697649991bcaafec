import { useEffect, useEffectEvent, useRef } from 'react'
import { useSearchParams } from 'react-router'

/** Does what a link to this page asks for with a parameter. Once `act` has accepted that, it leaves the address. */
export function useSearchParamAction(name: string, act: (value: string) => boolean): void {
  const [parameters, setParameters] = useSearchParams()
  const value = parameters.get(name)
  const answered = useRef<string>(null)
  const answer = useEffectEvent((asked: string) => {
    if (!act(asked)) return
    answered.current = asked
    const rest = new URLSearchParams(parameters)
    rest.delete(name)
    setParameters(rest, { replace: true })
  })
  useEffect(() => {
    if (value === null) answered.current = null
    else if (value !== answered.current) answer(value)
  }, [value])
}
