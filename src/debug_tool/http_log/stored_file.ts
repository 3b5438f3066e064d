/** Files that outlive the process, kept by name in the web view's IndexedDB. */

export const FILES_DATABASE = 'databases';
const STORE = 'files';

export function readStoredFile(name: string): Promise<Uint8Array | undefined> {
  return transact('readonly', (store) => store.get(name));
}

/** Replaces the file atomically: a process that ends meanwhile leaves the old content. */
export async function writeStoredFile(name: string, bytes: Uint8Array): Promise<void> {
  await transact('readwrite', (store) => store.put(bytes, name));
}

/** Connects for one transaction only, because iOS drops connections while the app is in the background. */
async function transact<T>(mode: IDBTransactionMode, start: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const connection = await new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(FILES_DATABASE);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
  try {
    return await new Promise((resolve, reject) => {
      const transaction = connection.transaction(STORE, mode);
      const request = start(transaction.objectStore(STORE));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error);
    });
  } finally {
    connection.close();
  }
}
