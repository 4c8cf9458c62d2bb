import type { CSSProperties, ReactNode } from 'react'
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
 * Renders a slide at the width of its container, with text scaled to match. Uses inline styles only, because files
 * saved for printing contain no application stylesheet.
 */
export function CertificateSlideView({ slide, children }: { slide: CertificateSlide; children?: ReactNode }) {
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
      {/* Text may overflow its box, as in presentation programs. Clipping could turn it into another person's name. */}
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
      {children}
    </div>
  )
}
