import MarkdownIt from 'markdown-it'

/** Converts Markdown to HTML. The text may contain HTML, so the result has to be sanitised. */
const markdown = new MarkdownIt({ html: true, linkify: true, breaks: true })

export const toHtml = (text: string): string => markdown.render(text)
