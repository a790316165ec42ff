include(GoogleTest)

# hovra_headers(core core core/CoreHeaders.hpp): what most sources include is read once for all that link the library core,
# and the code of its inline functions is made once, as a part of that library. A target has the set that its property
# HEADERS names, else that of base; tests have the same with the test framework, of no library, and link that one alone:
# two of them would both have what the framework brings along. One with flags of its own has "none".
# Sources include what they use all the same.
define_property(TARGET PROPERTY HEADERS BRIEF_DOCS "The set of headers that is read once; empty: base")
define_property(TARGET PROPERTY HEADERS_FOR BRIEF_DOCS "test_ for tests")
add_library(read_once INTERFACE)
set(wanted $<IF:$<BOOL:$<TARGET_PROPERTY:HEADERS>>,$<TARGET_PROPERTY:HEADERS>,base>)
target_compile_options(read_once INTERFACE "$<$<NOT:$<STREQUAL:${wanted},none>>:SHELL:\
-include-pch $<TARGET_OBJECTS:$<TARGET_PROPERTY:HEADERS_FOR>${wanted}_once>.pch>")
function(hovra_headers name library header)
  set_source_files_properties(${header} PROPERTIES LANGUAGE CXX OBJECT_DEPENDS ${CMAKE_SOURCE_DIR}/cmake/read-once)
  add_library(${name}_once OBJECT ${header})
  set_target_properties(${name}_once PROPERTIES CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/read-once)
  target_include_directories(${name}_once PRIVATE ${CMAKE_SOURCE_DIR}/src)
  target_compile_options(${name}_once PRIVATE ${ARGN})
  if(library)
    target_sources(${library} PRIVATE $<TARGET_OBJECTS:${name}_once>)
  endif()
  add_custom_target(${name}_first DEPENDS $<TARGET_OBJECTS:${name}_once>)
  add_dependencies(read_once ${name}_first)
endfunction()

# The sources of one folder are compiled together, up to four at a time, which takes half as long: the same
# name can't mean two things in the files of a folder, not even in unnamed namespaces.
function(hovra_together name)
  set(folder "")
  foreach(source ${ARGN})
    cmake_path(GET source PARENT_PATH parent)
    if(NOT parent STREQUAL folder)
      set(folder ${parent})
      set(count 0)
    endif()
    math(EXPR group "${count} / 4")
    math(EXPR count "${count} + 1")
    file(RELATIVE_PATH id ${CMAKE_SOURCE_DIR} ${folder})
    string(MAKE_C_IDENTIFIER "${id}_${group}" id)
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${id})
  endforeach()
  set_target_properties(${name} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
endfunction()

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
  hovra_together(${name} ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ARG_LINKS})
  hovra_packages(${name} ${ARG_PACKAGES})
  set_property(GLOBAL APPEND PROPERTY HOVRA_LIBRARIES ${name})

  # Headers without a source of their own are compiled together, in a build of everything: none breaks unnoticed.
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${ARG_DIR}/*.hpp)
  foreach(pattern ${ARG_EXCLUDE})
    list(FILTER headers EXCLUDE REGEX ${pattern})
  endforeach()
  set(lines "")
  foreach(header ${headers})
    string(REPLACE .hpp .cpp source ${header})
    if(NOT source IN_LIST sources)
      file(RELATIVE_PATH header ${CMAKE_SOURCE_DIR}/src ${header})
      string(APPEND lines "#include \"${header}\"\n")
    endif()
  endforeach()
  if(lines)
    file(GENERATE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/${name}_headers.cpp CONTENT "${lines}")
    add_library(${name}_headers OBJECT ${CMAKE_CURRENT_BINARY_DIR}/${name}_headers.cpp)
    target_link_libraries(${name}_headers PRIVATE ${name})
  endif()
endfunction()

# The whole game, for a program that opens scenes: whatever component they name is there.
function(hovra_link_game name)
  get_property(libraries GLOBAL PROPERTY HOVRA_LIBRARIES)
  target_link_libraries(${name} PRIVATE ${libraries})
endfunction()

# hovra_watch(schemas): what is made of the files in ${schemas} is made anew also when one of them has gone, since a file
# that names them joins the list.
function(hovra_watch files)
  set(names ${CMAKE_CURRENT_BINARY_DIR}/${files}.txt)
  file(GENERATE OUTPUT ${names} CONTENT "${${files}}")
  set(${files} ${${files}} ${names} PARENT_SCOPE)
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

# hovra_maker(hovra-sounds LIBRARY sounds PACKAGES vorbis ...): a program that makes a part of the game's data, and a
# library of the other sources in its folder. They go over every pixel and sample while others still build, so they are
# always optimised and never watched by sanitizers. A program that LINKS libraries of the game is linked as they are.
function(hovra_maker name)
  cmake_parse_arguments(ARG "" "LIBRARY" "LINKS;PACKAGES" ${ARGN})
  set(plain -O2 -fno-sanitize=all)
  file(GLOB sources CONFIGURE_DEPENDS *.cpp)
  list(FILTER sources EXCLUDE REGEX Main.cpp)
  add_library(${ARG_LIBRARY} STATIC ${sources})
  target_include_directories(${ARG_LIBRARY} PUBLIC ${CMAKE_SOURCE_DIR}/tools ${CMAKE_SOURCE_DIR}/src)
  target_compile_options(${ARG_LIBRARY} PRIVATE ${plain})
  hovra_packages(${ARG_LIBRARY} ${ARG_PACKAGES})

  add_executable(${name} Main.cpp)
  target_compile_options(${name} PRIVATE ${plain})
  set_target_properties(${name} PROPERTIES HEADERS none)
  target_link_libraries(${name} PRIVATE ${ARG_LIBRARY} ${ARG_LINKS} Threads::Threads)
  if(NOT ARG_LINKS)
    set(base ${CMAKE_SOURCE_DIR}/src/base)
    target_sources(${name} PRIVATE ${base}/Json.cpp ${base}/Log.cpp ${base}/SafeFile.cpp)
    target_link_options(${name} PRIVATE -fno-sanitize=all)
  endif()
endfunction()

# hovra_tests(data LINKS master NEEDS pack_tables): the test program data_tests of every source file below tests/data. What
# it needs is made before it runs.
function(hovra_tests name)
  cmake_parse_arguments(ARG "" "" "LINKS;NEEDS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
  string(REPLACE "/" "_" target ${name})
  add_executable(${target}_tests ${sources})
  target_link_libraries(${target}_tests PRIVATE ${ARG_LINKS} test_main)
  if(ARG_NEEDS)
    add_dependencies(${target}_tests ${ARG_NEEDS})
  endif()
  set_target_properties(${target}_tests PROPERTIES HEADERS_FOR test_)
  # Five seconds, as it would be otherwise, are few for a program that begins on a busy machine.
  gtest_discover_tests(${target}_tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120 TEST_PREFIX "${target}."
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 300)
endfunction()
