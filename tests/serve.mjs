import { startServer } from '../scripts/serve.mjs'

// One development server for one test worker, ended with it.
const [built, dataDir, port] = process.argv.slice(2)
const { url } = await startServer({ built, dataDir, port: Number(port) })
process.on('disconnect', () => process.exit())
process.send(url)
