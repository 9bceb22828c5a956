import { appendFileSync, existsSync, renameSync, statSync } from 'node:fs'
import { createUploadVideoRequest } from '../../../src/api/files'
import { now } from '../../clock'
import { on } from '../../on'
import { collection, newCode, save } from '../../store'
import { web } from '../../web'
import { downloadAddress, pathOfFile, storedFiles, storeFile, typeOf } from './store'

/** A film that is being uploaded in parts. Its code is the one of the finished file. */
interface Film {
  id: string
  userId: string
  name: string
  title: string
  /** The credentials for uploading the next parts. */
  auth: string
  until: number
}

const films = collection<Film>('films')

/** Short on purpose: a long film on a weak connection takes longer, so the app must renew its credentials. */
const LIFE = 60_000

const plain = (text: unknown) => Buffer.from(String(text ?? ''), 'base64').toString()

/** A second request for the same film continues its upload: the app was restarted, or the credentials have expired. */
on(createUploadVideoRequest, ({ data, user }) => {
  const [name, title] = [plain(data.fileName), plain(data.title)]
  const known = films.find((one) => one.userId === user.id && one.name === name && one.title === title)
  const film = known ?? films.add({ id: newCode(), userId: user.id, name, title, auth: '', until: 0 })
  Object.assign(film, { auth: newCode(), until: now() + LIFE })
  return {
    uploadAuth: film.auth,
    uploadAddress: `/partner/films/${film.id}`,
    videoId: film.id,
    payUrl: downloadAddress(film.id),
  }
})

/** Adds a part to the film. It must start where the last one has ended; the answer is the new size. */
web.post('/partner/films/:id', async (context) => {
  const film = films.get(context.req.param('id'))
  if (!film || film.auth !== context.req.header('authorization') || film.until < now())
    return context.text('凭证已失效', 403)
  const bytes = new Uint8Array(await context.req.arrayBuffer())
  const { id, name, userId: owner } = film
  const stored = storedFiles.get(id)
  const from = context.req.header('upload-from')
  if (from === 'picture') {
    if (stored) stored.picture = storeFile({ name: 'frame.jpg', bytes, owner }).attachCode
    save()
    return context.text('0')
  }
  if (stored) return context.text(String(stored.size))

  const path = `${pathOfFile(id)}.film`
  const there = () => (existsSync(path) ? statSync(path).size : 0)
  if (Number(from) === there()) appendFileSync(path, bytes, { mode: 0o600 })
  const size = Number(context.req.header('upload-size'))
  if (there() >= size) {
    renameSync(path, pathOfFile(id))
    storedFiles.add({
      attachCode: id,
      name,
      type: typeOf(name),
      size,
      owner,
      time: now(),
      guarded: false,
    })
    save()
    return context.text(String(size))
  }
  return context.text(String(there()))
})
