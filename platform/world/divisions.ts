import type { Division } from './model.ts'

const division = (id: string, divisionName: string, colorTheme: string, mallSlogan: string): Division => ({
  id,
  divisionName,
  name: divisionName,
  logo: `/pictures/division/${id}.svg`,
  avatar: `/pictures/division/${id}.svg`,
  colorTheme,
  mallSlogan,
})

/**
 * The malls. An account of the main brand may buy in several of the first three; the others are each a brand's only
 * one.
 */
export const divisions: Division[] = [
  division('1001', 'Muvora商城', '#FF3939', '正品药械，次日送达'),
  division('1002', '基层诊疗馆', '#0B8F7F', '诊所、卫生室常用药一站配齐'),
  division('1003', '康护器械馆', '#2B6BE6', '家用器械与耗材，厂家直供'),
  division('dorv', 'Dorvani', '#FF3939', 'Dorvani'.repeat(8)),
  division('tzu', 'Tzuvela', '#1E9A5A', '药房进货，省心省力'),
  division('pyx', 'Pyxora', '#7A4BD6', '专科用药专业供应'),
  division('rhq', 'Rhqanu', '#E2552B', '合作药房专属商城'),
]

export const divisionOf = (id: string) => divisions.find((division) => division.id === id)

/** Builds of the other brands see their own mall alone; they name themselves by this number. */
const ownMall: Record<string, string> = { 1: 'rhq', 6: 'tzu', 7: 'dorv', 8: 'pyx' }
export const mallOfApp = (appType: string) => divisionOf(ownMall[appType])
export const isBrandMall = (id: string) => Object.values(ownMall).includes(id)
