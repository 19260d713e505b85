// What the sanitizers do unless the environment says otherwise. In other builds nobody calls these.

extern "C" const char* __asan_default_options() { return "max_allocation_size_mb=2048:handle_abort=1"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }
