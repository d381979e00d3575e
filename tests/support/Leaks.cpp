/// What the drivers never free is theirs.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium\nleak:libEGL\nleak:libasound"; }
