import MarkdownIt from 'markdown-it'

/** A text may hold HTML, too: who shows it makes all of it harmless. */
const markdown = new MarkdownIt({ html: true, linkify: true, breaks: true })

export const toHtml = (text: string): string => markdown.render(text)
