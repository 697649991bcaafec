/*
 * Finds the root element and starts the application in it.
 */
import { startApplication } from './start-application'

const root = document.getElementById('root')
if (!root) throw new Error('Missing application root')
startApplication(root)
