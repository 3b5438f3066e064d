/** One part of a multipart upload. */

export enum PartType {
  string = 'string',
  file = 'file',
  binary = 'binary',
}

export interface PartFields {
  key: string;
  type?: PartType;
  /** The text, the bytes, or the absolute path of the file. */
  data: unknown;
  fileName?: string;
  mimeType?: string;
}

export class Part {
  readonly key: string;
  readonly type?: PartType;
  readonly data: unknown;
  readonly fileName?: string;
  readonly mimeType?: string;

  constructor({ key, type, data, fileName, mimeType }: PartFields) {
    this.key = key;
    this.type = type;
    this.data = data;
    this.fileName = fileName;
    this.mimeType = mimeType;
  }

  /** `data` is a picked file, which the host reads by its path. */
  static file({ data, ...names }: Omit<PartFields, 'type' | 'data'> & { data: { path: string } }): Part {
    return new Part({ ...names, data: data.path, type: PartType.file });
  }

  toMap(): Record<string, unknown> {
    return {
      key: this.key,
      fileName: this.fileName ?? null,
      data: this.data,
      mimeType: this.mimeType ?? null,
      type: this.type ?? '',
    };
  }
}
