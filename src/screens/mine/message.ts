/**
 * Plain data shape of a message, whose `CreateTime` stays text.
 */
export interface Message {
  id: number
  title: string
  content: string
  CreateTime: string
}
