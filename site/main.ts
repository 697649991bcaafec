import { startSite } from './start'

const { origin } = await startSite(Number(process.env['PORT'] ?? 4300))
console.log(`Vantik: ${origin}`)
