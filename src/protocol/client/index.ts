export { accountServer } from './account_server';
export { apiClient, KXNetWorkConfig, mivoClient } from './config';
export { type OperationName, operations, type RequestOf, type ResponseOf } from './operations';
export type { RynClientApi } from './ryn_client_api';
export { uploadImage } from './upload_image';
