import type { CSSProperties } from 'react'
import type { CertificateSlide, SlidePicture, SlideText } from './slides.ts'

const EMU_PER_POINT = 914_400 / 72

const placeOf = ({ xPct, yPct, wPct, hPct }: SlidePicture | SlideText): CSSProperties => ({
  position: 'absolute',
  left: `${xPct}%`,
  top: `${yPct}%`,
  width: `${wPct}%`,
  height: `${hPct}%`,
})

const ENDS = { left: 'flex-start', center: 'center', right: 'flex-end' }
const HEIGHTS = { top: 'flex-start', middle: 'center', bottom: 'flex-end' }

/**
 * One slide, as wide as the place that it gets; its texts grow with it. All of its look is its own, since the files that
 * are saved for printing have no other sheet.
 */
export function CertificateSlideView({ slide }: { slide: CertificateSlide }) {
  const { widthEmu, heightEmu, background, pictures, texts } = slide
  const ratio = `${widthEmu} / ${heightEmu}`
  const box: CSSProperties & Record<'--tv-slide-ratio', string> = {
    '--tv-slide-ratio': ratio,
    containerType: 'size',
    position: 'relative',
    width: '100%',
    aspectRatio: ratio,
    background,
    overflow: 'hidden',
  }
  return (
    <div className="tv-cert-slide" style={box}>
      {pictures.map((picture, index) => (
        <img key={index} alt="" src={picture.dataUrl} style={{ ...placeOf(picture), objectFit: 'fill' }} />
      ))}
      {/* A long name may go beyond its box, as in slide programs: cut off, it would be somebody else's. */}
      {texts.map((text) => (
        <div
          key={text.targetId}
          style={{
            ...placeOf(text),
            display: 'flex',
            alignItems: HEIGHTS[text.valign],
            justifyContent: ENDS[text.align],
            color: text.color,
            textAlign: text.align,
            fontFamily: text.fontFamily && `${JSON.stringify(text.fontFamily)}, serif`,
            fontSize: `calc(${text.fontSizePt} * 100cqh / ${heightEmu / EMU_PER_POINT})`,
            lineHeight: 1.15,
            whiteSpace: text.isOneLine ? 'pre' : 'pre-wrap',
          }}
        >
          {text.text}
        </div>
      ))}
    </div>
  )
}
