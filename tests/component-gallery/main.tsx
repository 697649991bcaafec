/*
 * Mounts the gallery: an element inside the root counts as server markup to hydrate, while a bare
 * comment leads to a fresh render.
 */
import { createRoot, hydrateRoot } from 'react-dom/client'
import { themeStorageKey } from '@/shared/ui/theme/themes'
import { Gallery } from './gallery'

if (location.search === '?alternative') localStorage.setItem(themeStorageKey, 'theme-alternative')
const root = document.getElementById('root')
if (root?.firstElementChild) hydrateRoot(root, <Gallery />)
else if (root) createRoot(root).render(<Gallery />)
