/*
 * Starts the demo server on `PORT`, or on 8080 if that is unset, and prints its address. A missing
 * build or a failed start ends the process with exit code 1.
 */
import { existsSync } from 'node:fs'
import { chosenHost } from './network'
import { built, startDemo } from './start'

const port = Number(process.env.PORT || 8080)

/**
 * Returning `never` lets `demo` keep the type of a started server after the `catch`.
 */
function stop(message: string): never {
  console.error(message)
  process.exit(1)
}

if (!existsSync(new URL('index.html', built))) stop('The app is not built yet. Run: npm start')

const demo = await startDemo({ port, host: chosenHost() }).catch(error =>
  stop(
    error.code === 'EADDRINUSE'
      ? `Port ${port} is taken. Choose another one: PORT=${port + 1} npm start`
      : String(error),
  ),
)
console.log(`Tovira is open at ${demo.url}`)
