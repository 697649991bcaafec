import { useEffect, useEffectEvent } from 'react'
import { useSearchParams } from 'react-router'

/** Whoever leads here may ask for something by a parameter. What `act` has taken on leaves the address. */
export function useAddressRequest(name: string, act: (value: string) => boolean): void {
  const [parameters, setParameters] = useSearchParams()
  const value = parameters.get(name)
  const answer = useEffectEvent((asked: string) => {
    if (!act(asked)) return
    const rest = new URLSearchParams(parameters)
    rest.delete(name)
    setParameters(rest, { replace: true })
  })
  useEffect(() => {
    if (value !== null) answer(value)
  }, [value])
}
