type LogoSize = 'xs' | 'sm' | 'md' | 'lg' | 'xl' | 'hero'

interface TavrinAdminLogoProps {
  size?: LogoSize
  className?: string
  alt?: string
}

export function TavrinAdminLogo({ size = 'md', className = '', alt = 'Tavrin Admin' }: TavrinAdminLogoProps) {
  return <img src="/logo.svg" alt={alt} decoding="async" className={`tv-logo tv-logo--${size} ${className}`} />
}
