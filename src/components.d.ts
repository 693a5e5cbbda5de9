/*
 * Tells the type checker which component stands behind a tag that templates use without an import.
 * The entries merge into Vue's GlobalComponents interface, which the Vue language tools consult
 * when they check the props, events and slots of a tag. The imports are type-only and vanish on
 * compilation, so nothing is loaded or registered here: an entry makes a tag known to the checker,
 * not to the running app. The top-level imports also make this a module, and that is why the block
 * below adds to the typings of 'vue' and doesn't replace them.
 */
import type AliVodPlayer from '@/kit/AliVodPlayer/AliVodPlayer.vue'
import type AmountList from '@/kit/AmountList/AmountList.vue'
import type Arrow from '@/kit/Arrow/Arrow.vue'
import type BarIcon from '@/kit/BarIcon/BarIcon.vue'
import type CarAndTopButton from '@/kit/CarAndTopButton/CarAndTopButton.vue'
import type CommonPopup from '@/kit/CommonPopup/CommonPopup.vue'
import type CouponTicket from '@/kit/CouponTicket/CouponTicket.vue'
import type GoodsPicture from '@/kit/GoodsPicture/GoodsPicture.vue'
import type GoodsRow from '@/kit/GoodsRow/GoodsRow.vue'
import type GoodsSummary from '@/kit/GoodsSummary/GoodsSummary.vue'
import type ICoupon from '@/kit/ICoupon/ICoupon.vue'
import type IDialog from '@/kit/IDialog/IDialog.vue'
import type IFile from '@/kit/IFile/IFile.vue'
import type INavBar from '@/kit/INavBar/INavBar.vue'
import type Ladder from '@/kit/Ladder/Ladder.vue'
import type NewNavBar from '@/kit/NewNavBar/NewNavBar.vue'
import type PasteButton from '@/kit/PasteButton/PasteButton.vue'
import type PictureTile from '@/kit/PictureTile/PictureTile.vue'
import type PackageNote from '@/kit/PackageNote/PackageNote.vue'
import type PrizeCard from '@/kit/PrizeCard/PrizeCard.vue'
import type QivBrandMark from '@/kit/QivBrandMark/QivBrandMark.vue'
import type QivDynamicScroller from '@/kit/QivDynamicScroller/QivDynamicScroller.vue'
import type QivDynamicScrollerItem from '@/kit/QivDynamicScrollerItem/QivDynamicScrollerItem.vue'
import type QivDialog from '@/kit/QivDialog/QivDialog.vue'
import type QivEmptyControl from '@/kit/QivEmptyControl/QivEmptyControl.vue'
import type QivForm from '@/kit/QivForm/QivForm.vue'
import type QivIcon from '@/kit/QivIcon/QivIcon.vue'
import type QivImage from '@/kit/QivImage/QivImage.vue'
import type QivInput from '@/kit/QivInput/QivInput.vue'
import type QivLayout from '@/kit/QivLayout/QivLayout.vue'
import type QivNav from '@/kit/QivNav/QivNav.vue'
import type QivOutcome from '@/kit/QivOutcome/QivOutcome.vue'
import type QivPagedList from '@/kit/QivPagedList/QivPagedList.vue'
import type QivPopUp from '@/kit/QivPopUp/QivPopUp.vue'
import type QivPrice from '@/kit/QivPrice/QivPrice.vue'
import type QivRecycleScroller from '@/kit/QivRecycleScroller/QivRecycleScroller.vue'
import type QivScroll from '@/kit/QivScroll/QivScroll.vue'
import type QivSearchBar from '@/kit/QivSearchBar/QivSearchBar.vue'
import type QivSheet from '@/kit/QivSheet/QivSheet.vue'
import type QivSkeleton from '@/kit/QivSkeleton/QivSkeleton.vue'
import type QivStrongTxt from '@/kit/QivStrongTxt/QivStrongTxt.vue'
import type QivTable from '@/kit/QivTable/QivTable.vue'
import type QivUploadPic from '@/kit/QivUploadPic/QivUploadPic.vue'
import type QivUploader from '@/kit/QivUploader/QivUploader.vue'
import type QivVirtuallyList from '@/kit/QivVirtuallyList/QivVirtuallyList.vue'
import type ReturnedCoupons from '@/kit/ReturnedCoupons/ReturnedCoupons.vue'
import type StrongTxt from '@/kit/StrongTxt/StrongTxt.vue'
import type TitleBar from '@/kit/TitleBar/TitleBar.vue'
import type * as Vant from 'vant'

/** Tags that need no import: the control kit's and our own kit's. */
declare module 'vue' {
  // An interface merges with its other declarations, so these members join the ones declared
  // elsewhere. A key is the tag in PascalCase, and the kebab-case spelling finds it too:
  // CouponTicket also answers for coupon-ticket.
  interface GlobalComponents {
    /**
     * typeof takes the type of the component object itself, from which the checker derives what
     * the tag accepts. A further kit component needs two lines, its import above and its key here;
     * with the import alone its tag stays unknown to the checker.
     */
    AliVodPlayer: typeof AliVodPlayer
    AmountList: typeof AmountList
    Arrow: typeof Arrow
    BarIcon: typeof BarIcon
    CarAndTopButton: typeof CarAndTopButton
    CommonPopup: typeof CommonPopup
    CouponTicket: typeof CouponTicket
    GoodsPicture: typeof GoodsPicture
    GoodsRow: typeof GoodsRow
    GoodsSummary: typeof GoodsSummary
    /**
     * A single capital in front counts as a word of its own, so the kebab-case tag is i-coupon and
     * not icoupon.
     */
    ICoupon: typeof ICoupon
    IDialog: typeof IDialog
    IFile: typeof IFile
    /**
     * INavBar, NewNavBar and VanNavBar are three separate components with types of their own, so
     * one can't be swapped for another in a template without checking its props again.
     */
    INavBar: typeof INavBar
    Ladder: typeof Ladder
    NewNavBar: typeof NewNavBar
    PasteButton: typeof PasteButton
    PictureTile: typeof PictureTile
    PackageNote: typeof PackageNote
    PrizeCard: typeof PrizeCard
    QivBrandMark: typeof QivBrandMark
    /**
     * Parts that a template writes as separate tags need separate keys: the entry for the scroller
     * says nothing about its item.
     */
    QivDynamicScroller: typeof QivDynamicScroller
    QivDynamicScrollerItem: typeof QivDynamicScrollerItem
    /**
     * One of three dialogs that differ by prefix: IDialog and QivDialog come from the kit,
     * VanDialog from Vant. The prefix in the template decides which props are checked.
     */
    QivDialog: typeof QivDialog
    QivEmptyControl: typeof QivEmptyControl
    QivForm: typeof QivForm
    QivIcon: typeof QivIcon
    QivImage: typeof QivImage
    QivInput: typeof QivInput
    QivLayout: typeof QivLayout
    QivNav: typeof QivNav
    QivOutcome: typeof QivOutcome
    QivPagedList: typeof QivPagedList
    QivPopUp: typeof QivPopUp
    QivPrice: typeof QivPrice
    QivRecycleScroller: typeof QivRecycleScroller
    QivScroll: typeof QivScroll
    QivSearchBar: typeof QivSearchBar
    QivSheet: typeof QivSheet
    QivSkeleton: typeof QivSkeleton
    QivStrongTxt: typeof QivStrongTxt
    QivTable: typeof QivTable
    QivUploadPic: typeof QivUploadPic
    QivUploader: typeof QivUploader
    QivVirtuallyList: typeof QivVirtuallyList
    ReturnedCoupons: typeof ReturnedCoupons
    /**
     * Points at another .vue file than QivStrongTxt, so a changed prop in one of them shows up
     * only where that one is used.
     */
    StrongTxt: typeof StrongTxt
    TitleBar: typeof TitleBar

    /**
     * From here on the types come from Vant. The key is Vant's export name with Van in front:
     * ActionBar becomes VanActionBar, written van-action-bar in kebab case. With skipLibCheck on,
     * TypeScript reports no errors inside .d.ts files, so a name that Vant doesn't export would go
     * unnoticed on these lines; compare them with its exports when Vant is upgraded.
     */
    VanActionBar: typeof Vant.ActionBar
    VanActionBarButton: typeof Vant.ActionBarButton
    VanActionBarIcon: typeof Vant.ActionBarIcon
    VanActionSheet: typeof Vant.ActionSheet
    VanAddressEdit: typeof Vant.AddressEdit
    VanAddressList: typeof Vant.AddressList
    VanArea: typeof Vant.Area
    VanBackTop: typeof Vant.BackTop
    VanBadge: typeof Vant.Badge
    VanBarrage: typeof Vant.Barrage
    VanButton: typeof Vant.Button
    VanCalendar: typeof Vant.Calendar
    VanCard: typeof Vant.Card
    VanCascader: typeof Vant.Cascader
    VanCell: typeof Vant.Cell
    VanCellGroup: typeof Vant.CellGroup
    VanCheckbox: typeof Vant.Checkbox
    VanCheckboxGroup: typeof Vant.CheckboxGroup
    VanCircle: typeof Vant.Circle
    VanCol: typeof Vant.Col
    VanCollapse: typeof Vant.Collapse
    VanCollapseItem: typeof Vant.CollapseItem
    VanConfigProvider: typeof Vant.ConfigProvider
    VanContactCard: typeof Vant.ContactCard
    VanContactEdit: typeof Vant.ContactEdit
    VanContactList: typeof Vant.ContactList
    VanCountDown: typeof Vant.CountDown
    VanCoupon: typeof Vant.Coupon
    VanCouponCell: typeof Vant.CouponCell
    VanCouponList: typeof Vant.CouponList
    VanDatePicker: typeof Vant.DatePicker
    /**
     * This is the component for use as a tag. Functions such as showDialog or showToast are called
     * from code, are no tags and so have no place in this interface.
     */
    VanDialog: typeof Vant.Dialog
    VanDivider: typeof Vant.Divider
    VanDropdownItem: typeof Vant.DropdownItem
    VanDropdownMenu: typeof Vant.DropdownMenu
    VanEmpty: typeof Vant.Empty
    VanField: typeof Vant.Field
    VanFloatingBubble: typeof Vant.FloatingBubble
    VanFloatingPanel: typeof Vant.FloatingPanel
    VanForm: typeof Vant.Form
    VanGrid: typeof Vant.Grid
    VanGridItem: typeof Vant.GridItem
    VanHighlight: typeof Vant.Highlight
    VanIcon: typeof Vant.Icon
    /**
     * Reached through the namespace, Vant's Image can't be mixed up with the browser's global
     * Image constructor.
     */
    VanImage: typeof Vant.Image
    VanImagePreview: typeof Vant.ImagePreview
    VanIndexAnchor: typeof Vant.IndexAnchor
    VanIndexBar: typeof Vant.IndexBar
    VanList: typeof Vant.List
    VanLoading: typeof Vant.Loading
    VanNavBar: typeof Vant.NavBar
    VanNoticeBar: typeof Vant.NoticeBar
    VanNotify: typeof Vant.Notify
    VanNumberKeyboard: typeof Vant.NumberKeyboard
    VanOverlay: typeof Vant.Overlay
    VanPagination: typeof Vant.Pagination
    VanPasswordInput: typeof Vant.PasswordInput
    VanPicker: typeof Vant.Picker
    VanPickerGroup: typeof Vant.PickerGroup
    VanPopover: typeof Vant.Popover
    VanPopup: typeof Vant.Popup
    VanProgress: typeof Vant.Progress
    VanPullRefresh: typeof Vant.PullRefresh
    VanRadio: typeof Vant.Radio
    VanRadioGroup: typeof Vant.RadioGroup
    VanRate: typeof Vant.Rate
    VanRollingText: typeof Vant.RollingText
    VanRow: typeof Vant.Row
    VanSearch: typeof Vant.Search
    VanShareSheet: typeof Vant.ShareSheet
    VanSidebar: typeof Vant.Sidebar
    VanSidebarItem: typeof Vant.SidebarItem
    VanSignature: typeof Vant.Signature
    VanSkeleton: typeof Vant.Skeleton
    VanSkeletonAvatar: typeof Vant.SkeletonAvatar
    VanSkeletonImage: typeof Vant.SkeletonImage
    VanSkeletonParagraph: typeof Vant.SkeletonParagraph
    VanSkeletonTitle: typeof Vant.SkeletonTitle
    VanSlider: typeof Vant.Slider
    VanSpace: typeof Vant.Space
    /**
     * Step and Stepper are unrelated in spite of their names: Step is an item inside Steps, while
     * Stepper is a number input with plus and minus buttons.
     */
    VanStep: typeof Vant.Step
    VanStepper: typeof Vant.Stepper
    VanSteps: typeof Vant.Steps
    VanSticky: typeof Vant.Sticky
    VanSubmitBar: typeof Vant.SubmitBar
    VanSwipe: typeof Vant.Swipe
    VanSwipeCell: typeof Vant.SwipeCell
    VanSwipeItem: typeof Vant.SwipeItem
    VanSwitch: typeof Vant.Switch
    /**
     * Tab belongs inside Tabs, and TabbarItem inside Tabbar. These entries type the tags one by
     * one and don't enforce that nesting.
     */
    VanTab: typeof Vant.Tab
    VanTabbar: typeof Vant.Tabbar
    VanTabbarItem: typeof Vant.TabbarItem
    VanTabs: typeof Vant.Tabs
    VanTag: typeof Vant.Tag
    VanTextEllipsis: typeof Vant.TextEllipsis
    VanTimePicker: typeof Vant.TimePicker
    VanToast: typeof Vant.Toast
    VanTreeSelect: typeof Vant.TreeSelect
    VanUploader: typeof Vant.Uploader
    VanWatermark: typeof Vant.Watermark
  }
}
