import { act, createElement, type ReactElement, StrictMode } from 'react'
import { createRoot } from 'react-dom/client'

/** The parts of a DOM node that React needs for a component that renders nothing. */
function createContainer(): HTMLElement {
  const page = Object.assign(new EventTarget(), { nodeType: 9, nodeName: '#document' })
  const position = { nodeType: 1, nodeName: 'DIV', tagName: 'DIV', ownerDocument: page }
  return Object.assign(new EventTarget(), position) as unknown as HTMLElement
}

function Host({ render }: { render: () => void }) {
  render()
  return null
}

/** Runs a hook in React's strict mode, without a browser. `result()` returns its latest value. */
export async function renderHook<Input, Output>(
  hook: (input: Input) => Output,
  input: Input,
  surround = (host: ReactElement) => host,
) {
  const window = Object.assign(new EventTarget(), { HTMLIFrameElement: class {} })
  Object.assign(globalThis, { window, IS_REACT_ACT_ENVIRONMENT: true })
  const root = createRoot(createContainer())
  let output: Output
  const rerender = (next: Input) => {
    const render = () => {
      output = hook(next)
    }
    const host = createElement(Host, { render })
    return act(async () => root.render(createElement(StrictMode, null, surround(host))))
  }
  await rerender(input)
  return { result: () => output, rerender, unmount: () => act(async () => root.unmount()) }
}
