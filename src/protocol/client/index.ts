export { accountServer } from './account_server';
export { apiClient, KXNetWorkConfig, mivoClient, SESSION_EXPIRED } from './config';
export type { RynClientApi } from './ryn_client_api';
export { uploadImage } from './upload_image';
