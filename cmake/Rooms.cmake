# Every source file below the folders: a new one needs no line here.
function(find_sources result)
    list(TRANSFORM ARGN APPEND /*.cpp OUTPUT_VARIABLE patterns)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS ${patterns})
    set(${result} ${files} PARENT_SCOPE)
endfunction()

# Compiles each folder as one file where CMAKE_UNITY_BUILD is on, which halves the time of a whole build.
function(compile_folders target)
    get_target_property(files ${target} SOURCES)
    foreach(file ${files})
        cmake_path(GET file PARENT_PATH folder)
        cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${PROJECT_SOURCE_DIR})
        string(MAKE_C_IDENTIFIER "${folder}" group)
        set_source_files_properties(${file} PROPERTIES UNITY_GROUP "${group}")
    endforeach()
    set_target_properties(${target} PROPERTIES UNITY_BUILD_MODE GROUP)
endfunction()

# The shared precompiled header: the standard library, fmt, GLM and the engine's core.
function(use_precompiled_header target)
    if(NOT TARGET precompiled)
        file(CONFIGURE OUTPUT precompiled.cpp CONTENT "")
        add_library(precompiled OBJECT ${CMAKE_CURRENT_BINARY_DIR}/precompiled.cpp)
        target_precompile_headers(precompiled PRIVATE ${PROJECT_SOURCE_DIR}/src/engine/Engine.h)
    endif()
    target_precompile_headers(${target} REUSE_FROM precompiled)
endfunction()

# An object library: a static one would drop the files that only register components.
# PRECOMPILED names a header of its own in place of the shared one.
function(add_room name)
    cmake_parse_arguments(ROOM "" PRECOMPILED "" ${ARGN})
    find_sources(files ${ROOM_UNPARSED_ARGUMENTS})
    add_library(${name} OBJECT ${files})
    compile_folders(${name})
    if(ROOM_PRECOMPILED)
        target_precompile_headers(${name} PRIVATE ${ROOM_PRECOMPILED})
    else()
        use_precompiled_header(${name})
    endif()
endfunction()

function(add_program name)
    find_sources(files ${ARGN})
    add_executable(${name} ${files})
    set_target_properties(${name} PROPERTIES UNITY_BUILD OFF)
    use_precompiled_header(${name})
endfunction()
