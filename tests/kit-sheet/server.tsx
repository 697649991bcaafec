import { renderToString } from 'react-dom/server'
import { Sheet } from './sheet'

export const renderSheet = () => renderToString(<Sheet />)
