// What the sanitizers do unless the environment says otherwise. In other builds nobody calls these.

/// Without LLVM's symbolizer, the one of binutils names the functions of a stack.
extern "C" const char* __asan_default_options() { return "allow_addr2line=1:max_allocation_size_mb=2048"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }
