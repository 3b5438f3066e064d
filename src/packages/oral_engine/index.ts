export * from './voice_test_manager_service';
