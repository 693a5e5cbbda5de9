/*
 * Lists the screen names of the services family for registration, each bound to `notOpen` instead
 * of a component import.
 */
import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const services = {
  PrescriptionEntrance: notOpen,
  PrescriptionBuyService: notOpen,
  PrescriptionBuySuccess: notOpen,
  PrescriptionAlreadyBuy: notOpen,
  RempoteDetail: notOpen,
  InsureIndex: notOpen,
  InsuranceList: notOpen,
  InsuranceBuyService: notOpen,
  InsuranceAlreadyBuy: notOpen,
  BuyRecord: notOpen,
} satisfies ScreenTable
