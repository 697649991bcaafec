import { createRoot } from 'react-dom/client'
import { AppRoot } from './app-root'

const root = document.getElementById('root')
if (!root) throw new Error('Missing application root')
createRoot(root, { onCaughtError: reportError }).render(<AppRoot />)
