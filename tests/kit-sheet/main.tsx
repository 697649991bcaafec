/*
 * Shows the sheet in the browser: hydrates the root element if it already holds markup, otherwise
 * renders into it.
 */
import { createRoot, hydrateRoot } from 'react-dom/client'
import { themeStorageKey } from '@/shared/ui/theme/themes'
import { Sheet } from './sheet'

if (location.search === '?alternative') localStorage.setItem(themeStorageKey, 'theme-alternative')
const root = document.getElementById('root')
if (root?.firstElementChild) hydrateRoot(root, <Sheet />)
else if (root) createRoot(root).render(<Sheet />)
