// What the sanitizers cannot judge in libraries that were built without them.

/// How they guard their own statics.
extern "C" const char* __tsan_default_suppressions() {
    return "called_from_lib:libcpp-httplib.so\nrace:libpulsecommon\n";
}

/// Fontconfig holds its memory by offsets, which do not count as pointers.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }
