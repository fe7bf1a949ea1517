# quib_library(name [libraries...]): the sources below the calling folder as one static library.
function(quib_library name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  add_library(${name} STATIC ${sources})
  target_link_libraries(${name} PUBLIC quib_options ${ARGN})
endfunction()

# quib_tests(folder [libraries...]): the tests below tests/<folder> as one program, each test known to CTest.
# Components register themselves in their sources, so the libraries are linked whole.
function(quib_tests folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
  string(REPLACE "/" "_" name ${folder})
  add_executable(${name}_tests ${sources})
  target_link_libraries(${name}_tests PRIVATE quib_options test_main)
  target_compile_options(${name}_tests PRIVATE -O0)  # compiles twice as fast; its own code runs only briefly
  quib_link_whole(${name}_tests ${ARGN})
  include(GoogleTest)
  gtest_discover_tests(${name}_tests TEST_PREFIX ${folder}/ DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 120)
endfunction()

# quib_scripts(prefix program folder): each *.drive below the folder as a test, except those in "steps", which other
# scripts include.
function(quib_scripts prefix program folder)
  file(GLOB_RECURSE scripts CONFIGURE_DEPENDS RELATIVE ${folder} ${folder}/*.drive)
  list(FILTER scripts EXCLUDE REGEX "^steps/")
  foreach(script ${scripts})
    string(REPLACE ".drive" "" name ${prefix}/${script})
    add_test(NAME ${name} COMMAND ${program} --headless --drive ${folder}/${script})
    set_tests_properties(${name} PROPERTIES TIMEOUT 120)
  endforeach()
endfunction()

# quib_link_whole(target libraries...): links these libraries with all of their object files, used or not.
function(quib_link_whole target)
  foreach(library ${ARGN})
    target_link_libraries(${target} PRIVATE $<LINK_LIBRARY:WHOLE_ARCHIVE,${library}>)
    # Also where it is a dependency of another library.
    set_property(TARGET ${target} PROPERTY LINK_LIBRARY_OVERRIDE_${library} WHOLE_ARCHIVE)
  endforeach()
endfunction()

# quib_benchmarks(folder libraries...): the benchmarks below benchmarks/<folder> as one program, built only when asked for.
function(quib_benchmarks folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/benchmarks/${folder}/*.cpp)
  if(NOT sources)
    return()
  endif()
  add_executable(${folder}_bench EXCLUDE_FROM_ALL ${sources})
  target_link_libraries(${folder}_bench PRIVATE quib_options benchmark::benchmark_main)
  quib_link_whole(${folder}_bench ${ARGN})
  add_dependencies(benchmarks ${folder}_bench)
endfunction()
