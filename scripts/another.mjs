/** Where the server's addresses begin, as a regular expression; all others are the app's own files. */
const ADDRESSES = 'api|system|wx|wxDev|h5-wtp|h5-v3|zhixing|annual|appraisal|appmall|partner'
const beginning = (names) => `^/+(${names})(/|\\?|$)`

const [isServers, isDesks] = [`dev|${ADDRESSES}`, 'dev'].map((names) => new RegExp(beginning(names)))
/** Whether the development server answers a path: that of any call or web page, or only what the desk asks for. */
export const owns = (path, onlyDesk = false) => (onlyDesk ? isDesks : isServers).test(path)

/**
 * Leads the calls, web pages and web sockets of the phone to another server, which takes them for those of an app under
 * its own address. For Vite's `server.proxy`.
 */
export const leadTo = (target) => ({
  [beginning(`${ADDRESSES}|ws|appsocket`)]: {
    target,
    ws: true,
    changeOrigin: true,
    cookieDomainRewrite: '',
    // Only a build for real users asks for the meetings' socket by its real address.
    rewrite: (path) => path.replace(/^\/ws\//, '/appsocket/'),
    configure(proxy) {
      const { origin } = new URL(target)
      // What a foreign web page asks for keeps the foreign origin, by which the server may refuse it.
      const dress = (call, { headers }) =>
        headers.origin?.endsWith(`//${headers.host}`) && call.setHeader('origin', origin)
      proxy.on('proxyReq', dress)
      proxy.on('proxyReqWs', dress)
    },
  },
})
