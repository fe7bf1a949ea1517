# What every target of ours is compiled with. Numbers must come out the same in every build: no fast-math and no
# contraction of a multiplication and an addition into one step.
add_library(quib_options INTERFACE)
target_include_directories(quib_options INTERFACE ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/generated)
target_compile_options(quib_options INTERFACE
  -Wall -Wextra -Wno-missing-field-initializers -Wno-subobject-linkage -ffp-contract=off -fno-math-errno
  $<$<CXX_COMPILER_ID:Clang>:-Wno-unknown-warning-option>  # it doesn't know all those of g++
  # A screen that is told what to show has an OnShow(what) in place of the window's OnShow().
  -Wno-overloaded-virtual
  # Fully optimising, the compiler finds these two in sound uses of the standard library.
  $<$<CONFIG:Release>:-Wno-restrict;-Wno-maybe-uninitialized>)

set(QUIB_SANITIZE "" CACHE STRING "Sanitizers to build with, for example address,undefined")
if(QUIB_SANITIZE)
  add_compile_options(-fsanitize=${QUIB_SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=all
    -Wno-maybe-uninitialized)  # as above
  add_link_options(-fsanitize=${QUIB_SANITIZE})
endif()

find_program(CCACHE_PROGRAM ccache)
if(CCACHE_PROGRAM AND NOT CMAKE_CXX_COMPILER_LAUNCHER)
  # The same source in another worktree is the same to the cache.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
    CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE_PROGRAM})
endif()

find_program(MOLD_PROGRAM mold)
if(MOLD_PROGRAM)
  add_link_options(-fuse-ld=mold)
endif()
