/**
 * The id of whoever the identity library keeps signed in on this device. It tells it itself only after it has asked over
 * the network. Where it keeps people in another way some day, nobody is found.
 */
export async function rememberedUser(apiKey: string): Promise<string | undefined> {
  try {
    const database = await open()
    const records = database.transaction('firebaseLocalStorage').objectStore('firebaseLocalStorage')
    const record = await answerOf(records.get(`firebase:authUser:${apiKey}:[DEFAULT]`))
    database.close()
    return record?.value?.uid
  } catch {
    return undefined
  }
}

/** Without making one: that is the library's task. */
function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('firebaseLocalStorageDb')
  request.onupgradeneeded = () => request.transaction?.abort()
  return answerOf(request)
}

const answerOf = <Answer>(request: IDBRequest<Answer>) =>
  new Promise<Answer>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
