/// The thread sanitizer cannot see how a library that was built without it guards its own statics.
extern "C" const char* __tsan_default_suppressions() {
    return "called_from_lib:libcpp-httplib.so\nrace:libpulsecommon\n";
}
