/** The brands' marks, drawn as one stroke each in a field of 50 by 55. */
export const marks: Record<string, string> = {
  muv: 'M9 45V14l16 19 16-19v31',
  dorv: 'M12 27.5V10h10a17.5 17.5 0 0 1 0 35H12V40',
  tzu: 'M8 11h34M25 11v24a10 10 0 0 0 14 9',
  pyx: 'M12 46V10h14a11.5 11.5 0 0 1 0 23h-4',
  rhq: 'M12 46V10h14a11 11 0 0 1 0 22h-4l16 14',
}
