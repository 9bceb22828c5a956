import type { CallSignal } from '@/lib/calls'

/** What others see and hear of this phone. An absent track is silence, or no picture. */
export interface Own {
  audio?: MediaStreamTrack
  video?: MediaStreamTrack
}

interface Peer {
  link: RTCPeerConnection
  stream: MediaStream
  /** Who came in later offers, and finds a new way after a break. */
  offers?: boolean
  /** Signals are dealt with one after another. */
  turn: Promise<unknown>
}

/** Phones in different mobile networks mostly find no direct way to each other; then a relay of the maker's stands between. */
const relays = import.meta.env.VITE_CALL_RELAYS as string | undefined
const login = {
  username: import.meta.env.VITE_CALL_USER as string,
  credential: import.meta.env.VITE_CALL_PASSWORD as string,
}
const iceServers = relays ? [{ urls: relays.split(','), ...login }] : []

/**
 * Direct connections to everybody else in a call: sound and pictures pass no server. Whoever comes in later offers
 * to those who are there, so two offers never cross.
 */
export function meet(how: {
  /** Pictures too. */
  video: boolean
  send: (to: string, signal: CallSignal) => void
  /** Something of this person arrives now, or doesn't any more. */
  heard: (id: string, stream: MediaStream | undefined) => void
}) {
  const peers = new Map<string, Peer>()
  const own: Own = {}

  function peerOf(id: string): Peer {
    const known = peers.get(id)
    if (known) return known
    const link = new RTCPeerConnection({ iceServers })
    const peer: Peer = { link, stream: new MediaStream(), turn: Promise.resolve() }
    peers.set(id, peer)
    link.onicecandidate = ({ candidate }) => candidate && how.send(id, { candidate: candidate.toJSON() })
    link.ontrack = ({ track }) => {
      peer.stream.addTrack(track)
      how.heard(id, peer.stream)
    }
    return peer
  }

  async function offer(id: string, iceRestart = false) {
    const { link } = peerOf(id)
    await link.setLocalDescription(await link.createOffer({ iceRestart }))
    how.send(id, { description: link.localDescription!.toJSON() as RTCSessionDescriptionInit })
  }

  async function take(id: string, { description, candidate }: CallSignal) {
    const { link } = peerOf(id)
    if (candidate) return link.addIceCandidate(candidate)
    if (!description) return
    await link.setRemoteDescription(description)
    if (description.type !== 'offer') return
    for (const transceiver of link.getTransceivers()) transceiver.direction = 'sendrecv'
    await showTo(link)
    await link.setLocalDescription()
    how.send(id, { description: link.localDescription!.toJSON() as RTCSessionDescriptionInit })
  }

  const showTo = (link: RTCPeerConnection) =>
    Promise.all(
      link
        .getTransceivers()
        .map(({ sender, receiver }) => sender.replaceTrack(own[receiver.track.kind as keyof Own] ?? null)),
    )

  /** After a change of network the way is looked for anew. */
  function mend(id: string, { link, offers }: Peer) {
    if (offers && link.connectionState === 'failed') offer(id, true).catch(() => {})
  }

  return {
    /** Shows the others something else from now on. */
    async show(tracks: Own) {
      Object.assign(own, tracks)
      await Promise.all([...peers.values()].map(({ link }) => showTo(link)))
    },

    /** Connects to somebody who was there before. */
    async greet(id: string) {
      const peer = peerOf(id)
      const { link } = peer
      peer.offers = true
      link.addTransceiver('audio')
      if (how.video) link.addTransceiver('video')
      link.onconnectionstatechange = () => mend(id, peer)
      await showTo(link)
      await offer(id)
    },

    /** The line is back, over which new ways are found. */
    mend: () => peers.forEach((peer, id) => mend(id, peer)),

    hear(id: string, signal: CallSignal) {
      const peer = peerOf(id)
      peer.turn = peer.turn
        .then(() => (peers.get(id) === peer ? take(id, signal) : undefined))
        .catch((error) => console.warn('A connection of the call failed', error))
    },

    /** Lets go of all who aren't among these. */
    keep(ids: string[]) {
      for (const [id, { link }] of peers) {
        if (ids.includes(id)) continue
        peers.delete(id)
        link.close()
        how.heard(id, undefined)
      }
    },
  }
}
