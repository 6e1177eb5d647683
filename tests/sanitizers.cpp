// Settings of the sanitizers, which also hold for a test program that is started by hand.

extern "C" const char* __asan_default_options() {
  // The search for leaks guesses where thread-local memory of the OpenGL driver lies. A wrong guess
  // would crash the program after the last test. And ./test runs many processes at once, each of
  // which would keep 256 MB that it has freed.
  return "intercept_tls_get_addr=0:quarantine_size_mb=32:external_symbolizer_path=" SYMBOLIZER;
}

extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }
