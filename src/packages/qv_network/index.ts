export { MivoClient } from './mivo_client';
export { VLMivoClient, type VLMivoClientOptions } from './vl_mivo_client';
