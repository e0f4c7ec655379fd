# Turns folders into libraries, tests and benchmarks. A floor is one library; its files are found by their
# endings, so that a new file needs no line here:
#   *.cpp        the library          *Test.cpp    its tests, one program a floor
#   *Bench.cpp   its benchmarks
#   *Plugin.cpp  a library of its own beside the programs, which open it when they need it

find_program(CCACHE ccache)
if(CCACHE)
  # Lets it keep what was built with a precompiled header, and share it between checkouts.
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_ABSSTDERR=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()
add_link_options(-Wl,--as-needed)

add_link_options(-rdynamic) # for the names in stack traces

find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Python3 REQUIRED COMPONENTS Interpreter)
find_package(PkgConfig REQUIRED)
pkg_check_modules(LIBRARIES REQUIRED IMPORTED_TARGET
  sdl2 box2d openal freetype2 harfbuzz yaml-cpp libcurl libpng sndfile egl glesv2 libbrotlienc
  libbrotlidec zlib libavformat libavcodec libavutil libswscale)
find_package(litehtml REQUIRED)

add_library(settings INTERFACE)
target_include_directories(settings INTERFACE ${PROJECT_SOURCE_DIR})
target_compile_options(settings INTERFACE -Wall -Wextra -Wno-missing-field-initializers -fpch-preprocess
  -ftrack-macro-expansion=0) # a misspelt name in FIELDS is one error, not 5,000 lines
target_link_libraries(settings INTERFACE PkgConfig::LIBRARIES litehtml Threads::Threads)
if(CHECKED)
  target_compile_options(settings INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=undefined
    -Wno-maybe-uninitialized) # which the checkers make g++ see everywhere
  target_compile_definitions(settings INTERFACE _GLIBCXX_ASSERTIONS)
  target_link_options(settings INTERFACE -fsanitize=address,undefined)
elseif(THREAD_CHECKED)
  target_compile_options(settings INTERFACE -fsanitize=thread)
  target_link_options(settings INTERFACE -fsanitize=thread)
endif()

# Compiled once, used by every floor; tests have their own, with the test library.
add_library(precompiled STATIC ${PROJECT_SOURCE_DIR}/tools/cmake/Empty.cpp)
target_link_libraries(precompiled PRIVATE settings)
target_precompile_headers(precompiled PRIVATE ${PROJECT_SOURCE_DIR}/tools/cmake/Precompiled.h)
add_library(precompiled_test STATIC ${PROJECT_SOURCE_DIR}/tools/cmake/Empty.cpp)
target_link_libraries(precompiled_test PRIVATE settings GTest::gtest)
target_precompile_headers(precompiled_test PRIVATE ${PROJECT_SOURCE_DIR}/tools/cmake/Precompiled.h <gtest/gtest.h>)

# Component types register themselves from static objects, which a linker would drop from plain archives.
function(link_whole program)
  target_link_libraries(${program} PRIVATE -Wl,--whole-archive ${ARGN} -Wl,--no-whole-archive)
endfunction()

# The given floors and all that they may use, directly or not.
function(floors_below result)
  set(all)
  foreach(floor ${ARGN})
    list(APPEND all ${floor})
    get_target_property(uses ${floor} USES_FLOORS)
    if(uses)
      floors_below(more ${uses})
      list(APPEND all ${more})
    endif()
  endforeach()
  list(REMOVE_DUPLICATES all)
  set(${result} ${all} PARENT_SCOPE)
endfunction()

function(add_floor folder)
  cmake_parse_arguments(FLOOR "" "" "USES;PROGRAMS" ${ARGN})
  string(REPLACE "/" "_" name ${folder})
  list(TRANSFORM FLOOR_USES REPLACE "/" "_")
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
  if(folder STREQUAL "util")
    list(FILTER files EXCLUDE REGEX "/util/ui/")
  endif()
  foreach(program ${FLOOR_PROGRAMS})
    list(REMOVE_ITEM files ${PROJECT_SOURCE_DIR}/${folder}/${program})
  endforeach()
  set(tests ${files})
  set(benches ${files})
  set(plugins ${files})
  list(FILTER files EXCLUDE REGEX "(Test|Bench|Plugin)\\.cpp$")
  list(FILTER plugins INCLUDE REGEX "Plugin\\.cpp$")
  list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
  list(FILTER benches INCLUDE REGEX "Bench\\.cpp$")

  if(NOT files)
    set(files ${PROJECT_SOURCE_DIR}/tools/cmake/Empty.cpp)
  endif()
  add_library(${name} STATIC ${files})
  target_link_libraries(${name} PUBLIC settings ${FLOOR_USES})
  target_precompile_headers(${name} REUSE_FROM precompiled)
  set_target_properties(${name} PROPERTIES USES_FLOORS "${FLOOR_USES}" FOLDER_OF_FLOOR ${folder})
  set_property(GLOBAL APPEND PROPERTY FLOORS ${name})

  foreach(file ${plugins})
    cmake_path(GET file STEM plugin)
    add_library(${plugin} MODULE ${file})
    target_link_libraries(${plugin} PRIVATE settings)
    set_target_properties(${plugin} PROPERTIES PREFIX "")
    add_dependencies(${name} ${plugin})
  endforeach()

  floors_below(all ${name})
  if(tests)
    add_executable(${name}_test ${tests})
    link_whole(${name}_test ${all})
    target_link_libraries(${name}_test PRIVATE GTest::gtest_main)
    target_precompile_headers(${name}_test REUSE_FROM precompiled_test)
    add_dependencies(${name}_test content)
    add_test(NAME ${name} COMMAND ${name}_test WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
  endif()
  if(benches)
    add_executable(${name}_bench ${benches})
    link_whole(${name}_bench ${all})
    target_link_libraries(${name}_bench PRIVATE benchmark::benchmark_main)
    set_property(GLOBAL APPEND PROPERTY BENCHES ${name}_bench)
  endif()
endfunction()

# A game is a folder below its set: games/board/tris. It is a library of its own, so that a change to one
# game builds one game, and its name appears nowhere but in its folder.
function(add_games)
  foreach(set ${ARGN})
    file(GLOB folders CONFIGURE_DEPENDS LIST_DIRECTORIES true ${PROJECT_SOURCE_DIR}/games/${set}/*)
    foreach(folder ${folders})
      if(IS_DIRECTORY ${folder})
        file(RELATIVE_PATH game ${PROJECT_SOURCE_DIR} ${folder})
        add_floor(${game} USES games/common)
        string(REPLACE "/" "_" name ${game})
        set_property(GLOBAL APPEND PROPERTY GAMES ${name})
      endif()
    endforeach()
  endforeach()
endfunction()

# The programs made from app/, each from the file that holds its main(), over everything else in the house.
function(add_app)
  cmake_parse_arguments(APP "" "" "PROGRAMS" ${ARGN})
  get_property(games GLOBAL PROPERTY GAMES)
  list(TRANSFORM APP_PROGRAMS REPLACE "^.*=" "" OUTPUT_VARIABLE mains)
  add_floor(app USES shell util/ui games/common ${games} PROGRAMS ${mains})
  floors_below(all app)
  foreach(pair ${APP_PROGRAMS})
    string(REGEX MATCH "^(.*)=(.*)$" pair ${pair})
    if(EXISTS ${PROJECT_SOURCE_DIR}/app/${CMAKE_MATCH_2})
      set(program ${CMAKE_MATCH_1})
      add_executable(${program} ${PROJECT_SOURCE_DIR}/app/${CMAKE_MATCH_2})
      link_whole(${program} ${all})
      target_precompile_headers(${program} REUSE_FROM precompiled)
      add_dependencies(${program} content)
    endif()
  endforeach()
endfunction()

# All files of the floors whose names fit one of the patterns.
function(files_of_house result)
  get_property(floors GLOBAL PROPERTY FLOORS)
  set(folders)
  foreach(floor ${floors})
    get_target_property(folder ${floor} FOLDER_OF_FLOOR)
    string(REGEX REPLACE "/.*" "" folder ${folder})
    list(APPEND folders ${folder})
  endforeach()
  list(REMOVE_DUPLICATES folders)
  set(patterns)
  foreach(name ${ARGN})
    foreach(folder ${folders})
      list(APPEND patterns ${PROJECT_SOURCE_DIR}/${folder}/${name})
    endforeach()
  endforeach()
  file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${patterns})
  set(${result} ${files} PARENT_SCOPE)
endfunction()

# Looks at every include line when a source file changed: they point down the floors only.
function(check_includes)
  get_property(floors GLOBAL PROPERTY FLOORS)
  set(rules)
  foreach(floor ${floors})
    floors_below(all ${floor})
    set(may_use)
    foreach(lower ${all})
      get_target_property(folder ${lower} FOLDER_OF_FLOOR)
      string(APPEND may_use " ${folder}")
    endforeach()
    get_target_property(folder ${floor} FOLDER_OF_FLOOR)
    string(APPEND rules "${folder}:${may_use}\n")
  endforeach()
  file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/floors.txt CONTENT "${rules}" @ONLY)

  files_of_house(sources *.h *.cpp)
  list(TRANSFORM sources PREPEND ${PROJECT_SOURCE_DIR}/)
  add_custom_command(OUTPUT ${PROJECT_BINARY_DIR}/includes.checked
    COMMAND Python3::Interpreter ${PROJECT_SOURCE_DIR}/tools/check_includes.py
      ${PROJECT_SOURCE_DIR} ${PROJECT_BINARY_DIR}/floors.txt
    COMMAND ${CMAKE_COMMAND} -E touch ${PROJECT_BINARY_DIR}/includes.checked
    DEPENDS ${sources} ${PROJECT_BINARY_DIR}/floors.txt ${PROJECT_SOURCE_DIR}/tools/check_includes.py
    COMMENT "Checking that includes point down" VERBATIM)
  add_custom_target(includes ALL DEPENDS ${PROJECT_BINARY_DIR}/includes.checked)
  add_test(NAME check_includes COMMAND Python3::Interpreter ${PROJECT_SOURCE_DIR}/tools/check_includes_test.py)
endfunction()

function(add_bench_command)
  get_property(benches GLOBAL PROPERTY BENCHES)
  set(commands COMMAND ${CMAKE_COMMAND} -E echo "Benchmarks of: ${benches}")
  foreach(bench ${benches})
    list(APPEND commands COMMAND ${bench})
  endforeach()
  add_custom_target(bench ${commands} DEPENDS ${benches} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} USES_TERMINAL)
endfunction()
