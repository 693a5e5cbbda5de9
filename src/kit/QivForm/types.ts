import type { CalendarDayItem, FieldRule, PickerChangeEventParams } from 'vant'
import type { CSSProperties } from 'vue'
import type { PickerType, Unit } from './dateColumns'

/** What a form is made of: one descriptor a field, all writing into one record under their key. */
export type FieldDescriptor = TextDescriptor | CheckboxDescriptor | RadioDescriptor | CustomDescriptor
export type FormValues = Record<string, unknown>
export type FormRules = Record<string, FieldRule | FieldRule[]>

export const textTypes = ['tel', 'digit', 'number', 'textarea', 'password', 'text'] as const
export type TextType = (typeof textTypes)[number]
export const isTextType = (type: unknown): type is TextType => textTypes.includes(type as TextType)

interface CommonDescriptor {
  /** The key of its value; also begins the names of its slots. */
  field: string
  label?: string
  required?: boolean
  disabled?: boolean
  pickeroption?: PickerOption
  calendaroption?: CalendarOption
}

type Callback = (event: Event, descriptor: TextDescriptor) => void

export interface TextDescriptor extends CommonDescriptor {
  type?: TextType | ''
  placeholder?: string
  readonly?: boolean
  size?: 'large' | 'normal' | ''
  maxlength?: number | string
  border?: boolean
  colon?: boolean
  center?: boolean
  clearable?: boolean
  clickable?: boolean
  autofocus?: boolean
  isLink?: boolean
  showWordLimit?: boolean
  error?: boolean
  errorMessage?: string
  formatter?: (value: string) => string
  formatTrigger?: 'onBlur' | 'onChange' | ''
  labelClass?: unknown
  labelWidth?: number | string
  labelAlign?: 'left' | 'center' | 'right' | 'top'
  inputAlign?: 'left' | 'center' | 'right'
  errorMessageAlign?: 'left' | 'center' | 'right'
  rows?: number | string
  autosize?: boolean | { minHeight?: number; maxHeight?: number }
  leftIcon?: string
  rightIcon?: string
  autocomplete?: string
  input?: (value: string, descriptor: TextDescriptor) => void
  focus?: Callback
  blur?: Callback
  clear?: Callback
  click?: Callback
  clickInput?: Callback
  clickLeftIcon?: Callback
  clickRightIcon?: Callback
  /** The label stands on its own line above a shaded body. */
  isOpenWrap?: boolean
  /** These areas come from the form's slots `…_button`, `…_extra` and `…_label`. */
  isShowButton?: boolean
  isShowExtra?: boolean
  isShowLabel?: boolean
  /** A wrapped field shows its head alone. */
  isFold?: boolean
  fulllabel?: string
  notwritelabel?: string
}

/** How one box or button looks; an option's own keys go over its field's. */
interface Choice {
  labelDisabled?: boolean
  labelPosition?: 'left' | 'right'
  iconSize?: number | string
  checkedColor?: string
  shape?: 'round' | 'square'
}
export interface ChoiceOption extends Choice {
  value: string | number | boolean
  label: string
  disabled?: boolean
  bindGroup?: boolean
}

export interface CheckboxDescriptor extends CommonDescriptor, Choice {
  type: 'checkbox'
  bindGroup?: boolean
  /** The icons come from the form's slot `…_icon`. */
  isShowIconSlot?: boolean
  isCheckBoxGroup?: boolean
  options?: ChoiceOption[]
  /** The most boxes that may be ticked; 0: no limit. */
  max?: number
  direction?: 'vertical' | 'horizontal'
  change?: (value: unknown) => void
}

export interface RadioDescriptor extends CommonDescriptor, Choice {
  type: 'radio'
  options: ChoiceOption[]
  isShowIconSlot?: boolean
  direction?: 'vertical' | 'horizontal'
  change?: (value: unknown) => void
  click?: (event: Event) => void
}

/** Drawn by the form's slot of its key. */
export interface CustomDescriptor extends CommonDescriptor {
  type: 'custom'
}

export interface PickerOption {
  type?: PickerType
  isshow?: boolean
  title?: string
  confirmButtonText?: string
  cancelButtonText?: string
  showToolbar?: boolean
  loading?: boolean
  readonly?: boolean
  filter?: (unit: Unit, options: string[]) => string[]
  formatter?: (unit: Unit, value: string) => string
  columnsOrder?: Unit[]
  itemHeight?: number | string
  visibleItemCount?: number
  swipeDuration?: number
  minDate?: Date
  maxDate?: Date
  default?: Date
  change?: (report: PickerChangeEventParams) => void
  /** The picker stays open when this gives a true value. */
  confirm?: (date: Date) => unknown
  cancel?: () => void
}

export interface CalendarOption {
  type?: 'single' | 'multiple' | 'range'
  title?: string
  color?: string
  minDate?: Date
  maxDate?: Date
  defaultDate?: Date | Date[]
  rowHeight?: number | string
  formatter?: (day: CalendarDayItem) => CalendarDayItem
  poppable?: boolean
  lazyRender?: boolean
  showMark?: boolean
  showTitle?: boolean
  showSubtitle?: boolean
  showConfirm?: boolean
  readonly?: boolean
  confirmText?: string
  confirmDisabledText?: string
  firstDayOfWeek?: number
  isshow?: boolean
  position?: 'bottom' | 'top' | 'left' | 'right'
  round?: boolean
  closeOnPopstate?: boolean
  closeOnClickOverlay?: boolean
  safeAreaInsetBottom?: boolean
  getContainer?: string
  maxRange?: number | string
  rangePrompt?: string
  allowSameDay?: boolean
  select?: (value: Date | Date[]) => void
  /** The calendar stays open when this gives a true value. */
  confirm?: (value: Date | Date[]) => unknown
  open?: () => void
  close?: () => void
  opened?: () => void
  closed?: () => void
  unselect?: (value: Date) => void
  monthShow?: (value: { date: Date; title: string }) => void
  isshowtitle?: boolean
  isshowfooter?: boolean
  isshowtopinfo?: boolean
  isshowbottominfo?: boolean
}

export interface FormAppearance {
  form?: { className?: unknown; style?: CSSProperties | (() => CSSProperties) }
  footer?: { className?: unknown; style?: CSSProperties; isfixfooter?: boolean }
}

/** A button below the form; it is busy until what `click` gives has settled. */
export interface FormOperation {
  id: string | number
  isShow?: boolean | ((operation: FormOperation) => unknown)
  text: string
  plain?: boolean
  click?: (operation: FormOperation) => unknown
}
