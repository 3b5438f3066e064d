export * from './voice_test_manager';
export * from './voice_test_manager_service';
