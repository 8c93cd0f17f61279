import { useState } from 'react'
import { Sample } from '../../design/gallery/Sample'
import picture from '../../design/pictures/appIcon.svg'
import hero from '../../design/pictures/hero.svg'
import { AddMediaGallery } from './components/AddMediaGallery'
import { DraggablePhotoView } from './components/DraggablePhotoView'
import { FileIcon } from './components/FileIcon'
import type { FileData } from './file'

const at = (url: string): FileData => ({ id: url, url, progress: 100, status: 'uploaded' })

export default function Files() {
  const [files, setFiles] = useState([at(picture), at(hero), at('/no-such-picture')])
  return (
    <>
      <Sample name="AddMediaGallery">
        <AddMediaGallery
          files={files}
          maxFiles={4}
          onAdd={() => setFiles([...files, at(picture)])}
          onRemove={(fileId) => setFiles(files.filter(({ id }) => id !== fileId))}
        />
      </Sample>
      <Sample name="FileIcon">
        {['pdf', 'docx', 'csv', 'xml', 'zip'].map((extension) => (
          <FileIcon key={extension} extension={extension} />
        ))}
      </Sample>
      <Sample name="DraggablePhotoView">
        <div style={{ width: 320, height: 320 }}>
          <DraggablePhotoView address={hero} alt="Rowers" onClose={() => {}} />
        </div>
      </Sample>
    </>
  )
}
