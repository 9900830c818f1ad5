// Part of every test program when it is built with sanitizers.

// The graphics driver leaks a little when it is closed. The leak check can tell whose memory that is only while
// the driver stays loaded, so libraries are never unloaded.
extern "C" int dlclose(void*) noexcept { return 0; }

extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\n"; }
