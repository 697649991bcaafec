import { createContext } from 'react'

/** Lets a chat's messages stand where they are until the returned function is called. */
export const HoldMessagesContext = createContext<(() => () => void) | null>(null)
