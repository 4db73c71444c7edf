if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
    message(FATAL_ERROR "${CMAKE_CXX_COMPILER} is no clang 19 or later: other compilers build coroutines wrongly.")
endif()
set(SANITIZE "" CACHE STRING "Sanitizers to build with: address,undefined or thread")

set(CMAKE_CXX_STANDARD 23)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
set(CMAKE_CXX_FLAGS_DEBUG "-gline-tables-only")
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -gline-tables-only -DNDEBUG")

add_compile_options(-Wall -Wextra -ffp-contract=off)
add_compile_options(-pthread)                         # some libraries ask for it, and a precompiled header must suit all
add_compile_options(-Wno-missing-field-initializers)  # records are filled by name, and have their defaults
add_compile_options(-Wno-overloaded-virtual)          # a feature may have an Initialize of its own, with arguments
add_compile_options(-Wno-deprecated-declarations)     # libstdc++ 12 deprecates what its own stable_sort uses
add_compile_definitions(_GLIBCXX_ASSERTIONS GLM_FORCE_CTOR_INIT)
find_program(LLD NAMES ld.lld-19 ld.lld REQUIRED)
add_link_options(--ld-path=${LLD} -Wl,--as-needed)
if(SANITIZE)
    add_compile_options(-O1)  # the tests run several times as long without
    add_compile_options(-fsanitize=${SANITIZE} -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_link_options(-fsanitize=${SANITIZE})
endif()

find_program(CCACHE ccache)
if(CCACHE)
    # What ccache needs to bear a precompiled header.
    set(CMAKE_CXX_COMPILER_LAUNCHER env
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime CCACHE_DEPEND=1 ${CCACHE})
    add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
endif()
