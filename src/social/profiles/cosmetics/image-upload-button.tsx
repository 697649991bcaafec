/*
 * A file input dressed as a button: the transparent input covers its label, so a click anywhere on
 * it opens the browser's file dialog. Each picked file goes to `onFile`, and the caller reports
 * progress back through `uploading`.
 */
import { Upload } from 'lucide-react'
import type { ChangeEvent } from 'react'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'

interface ImageUploadButtonProps {
  disabled: boolean
  uploading: boolean
  onFile: (file: File) => void
}

/** For administrators only. */
export function ImageUploadButton({ disabled, uploading, onFile }: ImageUploadButtonProps) {
  function handleChange({ target }: ChangeEvent<HTMLInputElement>) {
    // Has to be read before the value is reset, because the reset also empties `files`. It is
    // undefined when nothing was picked.
    const file = target.files?.[0]
    // So that the same file can be chosen again.
    target.value = ''
    if (file) onFile(file)
  }
  return (
    <label className="btn btn-outline relative mt-4 w-full has-disabled:opacity-50 has-focus-visible:outline-2 has-focus-visible:outline-offset-2 has-focus-visible:outline-(--ring)">
      <PendingIcon icon={Upload} pending={uploading} />
      {uploading ? 'Загрузка…' : 'Загрузить свою'}
      <input
        type="file"
        accept="image/jpeg,image/png,image/webp"
        aria-label="Загрузить свою"
        className="absolute inset-0 cursor-pointer opacity-0"
        disabled={disabled}
        onChange={handleChange}
      />
    </label>
  )
}
