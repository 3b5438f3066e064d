export { type Encodable, type HttpMethod, MivoClient, type Parser } from './mivo_client';
export { VLMivoClient, type VLMivoClientOptions } from './vl_mivo_client';
