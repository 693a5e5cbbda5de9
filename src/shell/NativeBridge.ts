/**
 * All that the app asks of the phone. The hybrid engine (or the stand-in phone of `npm start`)
 * puts an object of this type on the window as `phone` and then calls `apiready()`.
 * In a plain browser there is none: see `phone()`.
 */
export interface NativeBridge {
  readonly systemType: 'ios' | 'android'
  readonly appId: string
  readonly appName: string
  readonly appVersion: string
  /** The same for this phone at every start. */
  readonly deviceId: string
  /** Size of the native window, which may be taller than the page. */
  readonly winWidth: number
  readonly winHeight: number
  readonly safeArea: SafeArea
  /** The frame or window in which this page runs; the app's own page is `app`. */
  readonly frameName: string
  /** What the opener of this frame or window handed over; for the app's page, the launch parameters. */
  readonly pageParam: Record<string, unknown>

  // --- kept values: text, read and written at once ---
  getPrefs(key: string): string
  setPrefs(key: string, value: string): void
  removePrefs(key: string): void
  /** Shared by all frames while the app runs. */
  getGlobalData<T = unknown>(key: string): T | undefined
  setGlobalData(key: string, value: unknown): void

  // --- events ---
  /** One handler a name: a new one takes the place of the one before. */
  onEngineEvent(name: EngineEvent, handler: (report: unknown) => void): void
  /** Any number of handlers a name, in every frame. Returns the way to stop listening. */
  listenAppEvent<T = Record<string, unknown>>(name: string, handler: (extra: T) => void): () => void
  sendAppEvent(name: string, extra?: Record<string, unknown>): void

  // --- frames, windows, status bar ---
  openFrame(options: FrameOptions): void
  closeFrame(name?: string): void
  listFrames(): { name: string }[]
  moveFrame(name: string, by: { x?: number; y?: number }, duration: number): Promise<void>
  /**
   * Reports of the page in a frame: state 4 when it has gone to another address, `FRAME_FAILED` when it can't be
   * loaded.
   */
  onFrameClient(name: string, handler: (report: FrameReport) => void): void
  /** Runs a function of another frame's page by its path, when it exists there: `runInFrame('app', 'page.reshow')`. */
  runInFrame(frame: string, path: string): void
  openWindow(options: { name: string; url: string; pageParam?: Record<string, unknown>; swipeBack?: boolean }): void
  closeWindow(name?: string): void
  listWindows(): { name: string }[]
  setStatusBar(style: 'dark' | 'light', animated?: boolean): void
  clearCache(): Promise<void>

  // --- asking the user ---
  toast(text: string, options?: { duration?: number; position?: 'top' | 'middle' | 'bottom' }): void
  alert(options: { title?: string; message: string }): Promise<void>
  /** The number of the tapped button, from 1. */
  confirm(options: { title?: string; message: string; buttons: string[] }): Promise<number>
  actionSheet(options: { title: string; cancel: string; buttons: string[] }): Promise<number>
  checkPermissions(names: Permission[]): { name: Permission; granted: boolean }[]
  requestPermissions(names: Permission[]): Promise<{ name: Permission; granted: boolean }[] | undefined>

  // --- pictures, files, calls ---
  /** A Base64 data address, or nothing when the user has cancelled. */
  takePicture(options: {
    source: 'camera' | 'album'
    quality: number
    /** In px; absent: as taken. */ width?: number
  }): Promise<string | undefined>
  download(
    options: { url: string; savePath: string; cache: boolean; resume: boolean },
    report: (progress: DownloadReport) => void,
  ): void
  saveToAlbum(options: { path: string; group: string }): Promise<void>
  call(number: string): void
  /** The engine's own request, for pages that run before the app's script. */
  request(options: { url: string; method: 'get' | 'post' }): Promise<unknown>

  // --- the app itself ---
  removeLaunchView(fade: number): void
  closeApp(options: { id: string; retData: Record<string, unknown> }): void
  restartApp(): void
  /** Hands an installation package or a store address to the system. */
  installApp(address: string): void
  openApp(options: { package: string; url: string }): Promise<void>

  /** A native module by its name; nothing when this phone has none. */
  require<Name extends keyof NativeModules>(name: Name): NativeModules[Name] | undefined
}

export interface SafeArea {
  top: number
  right: number
  bottom: number
  left: number
}
export type EngineEvent = 'keyback' | 'pause' | 'resume' | 'appintent'
export type Permission =
  | 'camera'
  | 'photos'
  | 'photos-w'
  | 'storage'
  | 'storage-r'
  | 'storage-w'
  | 'image-r'
  | 'location'
  | 'microphone'
  | 'phone'
export const FRAME_FAILED = -1
export interface FrameReport {
  state: number
  url: string
}
/** state 0: under way, 1: done, 2: failed. */
export interface DownloadReport {
  state: 0 | 1 | 2
  percent: number
  savePath: string
}

export interface FrameOptions {
  name: string
  /** An address, or the name of one of the app's own standalone pages. */
  url: string
  pageParam?: Record<string, unknown>
  /** In px; absent sides reach to the window's edge. */
  rect?: { x?: number; y?: number; w?: number; h?: number }
  enter?: 'bottom' | 'right'
  /** Duration of the entrance in ms. */
  duration?: number
  background?: string
  zoom?: boolean
  bounce?: boolean
  scroll?: boolean
  editable?: boolean
  /** Text shown while the page loads; none: no indicator. */
  progress?: string
  /** A frame of this name that is still open takes the new address. */
  reload?: boolean
  swipeBack?: boolean
  keyboardMode?: 'pan' | 'resize'
  scrollToTop?: boolean
}

export interface MiniProgram {
  username: string
  path: string
  type: 'release' | 'test' | 'preview'
}

export interface NativeModules {
  clipBoard: { get(): Promise<string>; set(text: string): Promise<void> }
  pdfReader: {
    open(options: {
      url: string
      closeTitle?: string
      rect?: { x: number; y: number; w: number; h: number }
      fixedOn?: string
    }): void
    close(): void
  }
  FNScanner: {
    /** The full-screen scanner, closed by itself after one answer. */
    scan(options: { album: boolean; autorotate: boolean }): Promise<ScanReport | undefined>
    openView(
      options: { rect: { x: number; y: number; w: number; h: number }; fixedOn: string },
      report: (answer: ScanReport | undefined) => void,
    ): void
    pause(): void
    resume(): void
    torch(on: boolean): void
    closeView(): void
  }
  /** WeChat. Sharing rejects with `{ code }` when it has failed or the user has cancelled. */
  wxPlus: {
    isInstalled(): Promise<boolean>
    /** Sign-in: gives the code that the platform exchanges. Rejects when the user refuses. */
    auth(options?: { scope: string; state: string }): Promise<{ code: string }>
    launchMiniProgram(program: MiniProgram): Promise<void>
    shareWebpage(page: {
      scene: 'session' | 'timeline'
      title: string
      description: string
      thumb: string
      url: string
    }): Promise<void>
    shareMiniProgram(
      page: MiniProgram & { scene: 'session'; title: string; description: string; thumb: string; webpageUrl: string },
    ): Promise<void>
    shareText(options: { scene: 'session' | 'timeline'; text: string }): Promise<void>
    pay(parameters: Record<string, unknown>): Promise<{ status: boolean; code?: number; msg?: string }>
  }
  /** The system's own sheet: the user chooses who gets the text. Rejects like WeChat's. */
  shareTool: { shareText(options: { text: string; title?: string }): Promise<void> }
  /** The phone's position; nothing when it can't be found. */
  map: { locate(): Promise<{ longitude: number; latitude: number } | undefined> }
  aliPayPlus: { pay(orderInfo: string): Promise<{ code: string | number; msg?: string }> }
  webBrowser: { open(url: string): void; close(): void; openInSystem(url: string): void }
  mam: {
    checkSmartUpdate(): Promise<{ packages?: { extra: string }[] }>
    startSmartUpdate(report: (progress: { state: 0 | 1 | 2 | 3 | 4; progress?: number }) => void): void
  }
  fs: {
    exists(path: string): Promise<boolean>
    read(path: string): Promise<string>
    write(path: string, text: string): Promise<void>
    remove(path: string): Promise<void>
  }
  /** Push messages: `init` follows on Android once they are allowed. */
  ajpush: { setAuth(allowed: boolean): Promise<{ status: boolean }>; init(): void }
}
export interface ScanReport {
  eventType: 'success' | 'cameraError' | 'albumError' | 'fail' | 'show' | 'cancel'
  content?: string
}

declare global {
  interface Window {
    phone?: NativeBridge
    apiready?: () => void
  }
}

/** The phone's bridge; nothing in a plain browser. */
export const phone = (): NativeBridge | undefined => window.phone

/** For what a browser can't do. */
export const ONLY_ON_PHONE = '请在手机端打开'
