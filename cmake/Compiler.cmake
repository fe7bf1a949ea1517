# The compiler options of all our targets. Calculations must have the same results in every build, so there is no
# fast-math and no fused multiply-add.
add_library(quib_options INTERFACE)
target_include_directories(quib_options INTERFACE ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/generated)
target_compile_options(quib_options INTERFACE
  -Wall -Wextra -Wno-missing-field-initializers -Wno-subobject-linkage -ffp-contract=off -fno-math-errno
  $<$<CXX_COMPILER_ID:Clang>:-Wno-unknown-warning-option>  # Clang doesn't know all warnings of g++
  # A screen with arguments has an OnShow(what), which hides the OnShow() of UIWindow.
  -Wno-overloaded-virtual
  # In release builds, g++ gives these two warnings for correct uses of the standard library.
  $<$<CONFIG:Release>:-Wno-restrict;-Wno-maybe-uninitialized>)

set(QUIB_SANITIZE "" CACHE STRING "Sanitizers to build with, for example address,undefined")
if(QUIB_SANITIZE)
  add_compile_options(-fsanitize=${QUIB_SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=all
    -Wno-maybe-uninitialized)  # as above
  add_link_options(-fsanitize=${QUIB_SANITIZE})
endif()

find_program(CCACHE_PROGRAM ccache)
if(CCACHE_PROGRAM AND NOT CMAKE_CXX_COMPILER_LAUNCHER)
  # So that worktrees share what is cached.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
    CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE_PROGRAM})
endif()

find_program(MOLD_PROGRAM mold)
if(MOLD_PROGRAM)
  add_link_options(-fuse-ld=mold)
endif()
