import type { IconName } from '../icons/icons'

/** The name of an icon, or the address of a picture. */
type Icon = IconName | (string & {})

export interface NavBarProps {
  back?: boolean
  /** In px: distance from the top of the screen, and room above what the bar holds. */
  top?: number
  paddingTop?: number
  /** Dark; otherwise a bar with a way back is clear and its title white. */
  black?: boolean
  title?: string
  fixed?: boolean
  leftIcon?: Icon
  leftIconSize?: string
  leftText?: string
  rightText?: string
  rightIcon?: Icon
  rightIconSize?: string
  background?: string
}
