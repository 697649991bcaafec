/*
 * Starts the site on PORT or 4300, with a certificate if CERTIFICATE names its file.
 */
import { readFile } from 'node:fs/promises'
import { startSite } from './http-server'

const { PORT = '4300', CERTIFICATE } = process.env
const certificate = CERTIFICATE && (await readFile(CERTIFICATE, 'utf8'))
const { origin } = await startSite(Number(PORT), certificate)
console.log(`Vantik: ${origin}`)
