import { createRoot, hydrateRoot } from 'react-dom/client'
import { Sheet } from './sheet'

document.documentElement.classList.toggle('theme-alternative', location.search === '?alternative')
const root = document.getElementById('root')
if (root?.firstElementChild) hydrateRoot(root, <Sheet />)
else if (root) createRoot(root).render(<Sheet />)
