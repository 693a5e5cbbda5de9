export interface Success<T> {
  success: true
  data: T
  msg?: string
  code?: number | string
  count?: number
}
export interface Failure {
  success: false
  data?: any
  msg?: string
  code?: number | string
  count?: number
}

/** Every answer of the platform's services. */
export type ResponseEnvelope<T = any> = Success<T> | Failure

/** What a request resolves with: nothing when the answer was no JSON record or list. */
export type Answer<T = any> = ResponseEnvelope<T> | undefined

const SERVER_FAULT = 60001
/** No answer to a write, or one that doesn't say what has become of it: it may have been done all the same. */
export const isLost = ({ success, code }: ResponseEnvelope) =>
  !success && (!code || (Number(code) >= 500 && Number(code) < 600) || Number(code) === SERVER_FAULT)

/** The older services write the same envelope with names of their own. */
interface OlderEnvelope {
  IsSuccess?: boolean
  isSuccess?: boolean
  Data?: unknown
  Msg?: string
}

/** What any service has answered, under the names that all callers read. */
export function readEnvelope(body: object): object {
  const { IsSuccess, isSuccess = IsSuccess, Data, Msg, ...rest } = body as OlderEnvelope
  return isSuccess === undefined ? body : { data: Data, msg: Msg, ...rest, success: !!isSuccess }
}

/** For callers that want an envelope whatever came: no answer, or an error page, is a failed one. */
export async function asEnvelope<T>(pending: Promise<Answer<T>>): Promise<ResponseEnvelope<T>> {
  const answer = await pending
  return answer && typeof answer === 'object' && 'success' in answer ? answer : { success: false, msg: '', code: '' }
}
