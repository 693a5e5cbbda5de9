/** How the vendor's player looks and behaves here. */
export const look = {
  autoplay: false,
  qualitySort: 'asc',
  format: 'mp4',
  mediaType: 'video',
  isLive: false,
  rePlay: false,
  playsinline: false,
  preload: true,
  language: 'zh-cn',
  controlBarVisibility: 'click',
  useH5Prism: true,
  skinLayout: [
    { name: 'bigPlayButton', align: 'cc' },
    { name: 'H5Loading', align: 'cc' },
    {
      name: 'controlBar',
      align: 'blabs',
      x: 0,
      y: 0,
      children: [
        { name: 'progress', align: 'blabs', x: 0, y: 44 },
        { name: 'playButton', align: 'tl', x: 15, y: 12 },
        { name: 'timeDisplay', align: 'tl', x: 10, y: 7 },
        { name: 'fullScreenButton', align: 'tr', x: 10, y: 12 },
        { name: 'volume', align: 'tr', x: 5, y: 10 },
      ],
    },
  ],
}
