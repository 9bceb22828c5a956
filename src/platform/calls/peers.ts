import type { CallSignal } from '@/lib/calls'

/** The user's own tracks in a call. A missing track means no sound, or no picture. */
export interface Own {
  audio?: MediaStreamTrack
  video?: MediaStreamTrack
}

interface Peer {
  link: RTCPeerConnection
  stream: MediaStream
  /** This phone joined later, so it makes the offers, and restarts the connection after a break. */
  offers?: boolean
  /** The queue in which signals are handled one after another. */
  turn: Promise<unknown>
}

/**
 * TURN relays, through which phones in different mobile networks connect when they find no direct way to each other.
 */
const relays = import.meta.env.VITE_CALL_RELAYS as string | undefined
const login = {
  username: import.meta.env.VITE_CALL_USER as string,
  credential: import.meta.env.VITE_CALL_PASSWORD as string,
}
const iceServers = relays ? [{ urls: relays.split(','), ...login }] : []

/**
 * Keeps WebRTC connections to everybody else in a call, so sound and pictures pass no server. Whoever joins later
 * makes the offers to those who are there: two offers never collide.
 */
export function meet(how: {
  /** Pictures too. */
  video: boolean
  send: (to: string, signal: CallSignal) => void
  /** Called when this person's stream arrives or ends. */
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

  /** Restarts ICE after a change of network, to find a new way to the other phone. */
  function mend(id: string, { link, offers }: Peer) {
    if (offers && link.connectionState === 'failed') offer(id, true).catch(() => {})
  }

  return {
    /** Replaces the user's own tracks. */
    async show(tracks: Own) {
      Object.assign(own, tracks)
      await Promise.all([...peers.values()].map(({ link }) => showTo(link)))
    },

    /** Connects to somebody who was in the call before. */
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

    /** Restarts all broken connections, once signals get through again. */
    mend: () => peers.forEach((peer, id) => mend(id, peer)),

    hear(id: string, signal: CallSignal) {
      const peer = peerOf(id)
      peer.turn = peer.turn
        .then(() => (peers.get(id) === peer ? take(id, signal) : undefined))
        .catch((error) => console.warn('A connection of the call failed', error))
    },

    /** Closes the connections to everybody who isn't among these. */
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
