include(GoogleTest)

# hovra_library(base DIR base LINKS lz4 PACKAGES ...): one static library of every source file below src/DIR.
# A file added there is found by itself.
function(hovra_library name)
  cmake_parse_arguments(ARG "" "DIR" "LINKS;PACKAGES;EXCLUDE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${ARG_DIR}/*.cpp)
  foreach(pattern ${ARG_EXCLUDE})
    list(FILTER sources EXCLUDE REGEX ${pattern})
  endforeach()
  if(NOT sources)
    message(FATAL_ERROR "src/${ARG_DIR} has no source files")
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ARG_LINKS})
  hovra_packages(${name} ${ARG_PACKAGES})
  set_property(GLOBAL APPEND PROPERTY HOVRA_LIBRARIES ${name})
endfunction()

# The whole game, for a program that opens scenes: whatever component they name is there.
function(hovra_link_game name)
  get_property(libraries GLOBAL PROPERTY HOVRA_LIBRARIES)
  target_link_libraries(${name} PRIVATE ${libraries})
endfunction()

# Links packages that pkg-config knows, their headers as system headers.
function(hovra_packages name)
  foreach(package ${ARGN})
    string(MAKE_C_IDENTIFIER ${package} id)
    if(NOT TARGET PkgConfig::${id})
      pkg_check_modules(${id} REQUIRED IMPORTED_TARGET GLOBAL ${package})
    endif()
    target_link_libraries(${name} PUBLIC PkgConfig::${id})
  endforeach()
endfunction()

# hovra_tests(base LINKS base): the test program base_tests of every source file below tests/base.
function(hovra_tests name)
  cmake_parse_arguments(ARG "" "" "LINKS;PROPERTIES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
  string(REPLACE "/" "_" target ${name})
  add_executable(${target}_tests ${sources})
  target_link_libraries(${target}_tests PRIVATE ${ARG_LINKS} test_main)
  gtest_discover_tests(${target}_tests DISCOVERY_MODE PRE_TEST TEST_PREFIX "${target}."
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 300 ${ARG_PROPERTIES})
endfunction()
