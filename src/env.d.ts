interface ViteTypeOptions {
  strictImportMetaEnv: unknown
}

interface ImportMetaEnv {
  readonly VITE_API_BASE_URL?: string
  readonly VITE_HOSTED_AUTH_URL?: string
  readonly VITE_HOSTED_AUTH_KEY?: string
  readonly VITE_DATA_MODE?: string
  readonly VITE_CLOUD_API_KEY?: string
  readonly VITE_CLOUD_APP_ID?: string
  readonly VITE_CLOUD_AUTH_DOMAIN?: string
  readonly VITE_CLOUD_PROJECT_ID?: string
  readonly VITE_CLOUD_STORAGE_BUCKET?: string
  readonly VITE_CLOUD_SENDER_ID?: string
  readonly VITE_CLOUD_MEASUREMENT_ID?: string
  readonly VITE_WEB_PUSH_KEY?: string
  readonly VITE_CRASH_REPORTING?: string
  readonly VITE_RELEASE?: string
  readonly VITE_FONT_STYLES_HOST?: string
  readonly VITE_FONT_FILES_HOST?: string
  readonly VITE_ADMISSIONS_PORTAL_URL?: string
  readonly VITE_CAREERS_PORTAL_URL?: string
  readonly VITE_HARBELLE_URL?: string
  readonly VITE_KORVO_TEMPLATE_DB_CATALOG?: string
  readonly VITE_SYNTHETIC_MAIL_DOMAINS?: string
  readonly VITE_CHAT_ADDRESS?: string
  readonly VITE_SUPPORT_EMAIL?: string
  readonly VITE_SUPPORT_PHONE?: string
  readonly VITE_SUPPORT_HELP_HOST?: string
  readonly VITE_OPERATOR_ADDRESS?: string
  readonly VITE_OPERATOR_COURTS?: string
}
