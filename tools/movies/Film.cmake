# Films a movie, or takes it from the machine's cache when another clone has filmed the same:
#   cmake -D PROGRAM=…/hovra-movies -D SOURCE=… -D LIST=… -D DATA=… -D KEY=Movie/Opening -P Film.cmake
file(SHA256 ${SOURCE} sum)
file(GLOB makers ${CMAKE_CURRENT_LIST_DIR}/*.cpp ${CMAKE_CURRENT_LIST_DIR}/*.hpp)
list(SORT makers)
foreach(maker ${makers})
  file(SHA256 ${maker} part)
  string(APPEND sum ${part})
endforeach()
string(SHA256 sum ${sum})

set(cache $ENV{XDG_CACHE_HOME})
if(NOT cache)
  set(cache $ENV{HOME}/.cache)
endif()
set(film ${cache}/hovra/films/${sum}.usm)
set(output ${DATA}/${KEY}.usm)
if(NOT EXISTS ${film})
  execute_process(COMMAND ${CMAKE_COMMAND} -E env ASAN_OPTIONS=detect_leaks=0 ${PROGRAM} ${LIST} ${DATA} ${KEY}
    COMMAND_ERROR_IS_FATAL ANY)
  execute_process(COMMAND ${CMAKE_COMMAND} -E make_directory ${cache}/hovra/films ERROR_QUIET) # without a cache all is well, too
  string(RANDOM LENGTH 12 name)
  file(COPY_FILE ${output} ${film}.${name} RESULT failure) # nobody may see half a film
  if(NOT failure)
    file(RENAME ${film}.${name} ${film})
  endif()
else()
  cmake_path(GET output PARENT_PATH folder)
  file(MAKE_DIRECTORY ${folder})
  file(COPY_FILE ${film} ${output})
  file(TOUCH ${output} ${film})
endif()
