export * from './params/voice_test_request';
export * from './params/voice_test_response';
export * from './voice_test_manager';
export * from './voice_test_manager_service';
