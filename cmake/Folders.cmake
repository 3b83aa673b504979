# One library for each folder of src/, one interface library for each floor.
#
# A folder's CMakeLists.txt is one call that names what it includes from other folders:
#
#   client_folder(USES engine/log core/stream LIBRARIES zlib)
#
# Its tests lie in tests/ under the same path and become one program. They are linked with the
# folder, with TEST_USES and with TEST_LIBRARIES, and run in a scratch folder of their own.

function(folder_target result path)
  string(REPLACE "/" "_" name ${path})
  set(${result} ${name} PARENT_SCOPE)
endfunction()

function(client_folder)
  cmake_parse_arguments(PARSE_ARGV 0 ARG "" "" "USES;LIBRARIES;TEST_USES;TEST_LIBRARIES")
  file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR}/src ${CMAKE_CURRENT_SOURCE_DIR})
  folder_target(target ${path})
  file(GLOB sources CONFIGURE_DEPENDS *.cpp)
  if(NOT sources)
    set(sources ${PROJECT_SOURCE_DIR}/cmake/Empty.cpp)
  endif()
  add_library(${target} STATIC ${sources})
  target_include_directories(${target} PUBLIC ${PROJECT_SOURCE_DIR}/src)
  foreach(used ${ARG_USES})
    folder_target(used_target ${used})
    target_link_libraries(${target} PUBLIC ${used_target})
  endforeach()
  target_link_libraries(${target} PUBLIC ${ARG_LIBRARIES})
  set_property(GLOBAL APPEND PROPERTY CLIENT_FOLDERS ${path})
  set_property(GLOBAL PROPERTY TEST_USES_${path} ${ARG_TEST_USES})
  set_property(GLOBAL PROPERTY TEST_LIBRARIES_${path} ${ARG_TEST_LIBRARIES})
endfunction()

# client_module(LIBRARIES NAME...)   The folder becomes a file of its own, which engine/files/Module.h opens. Who does
# so depends on the target module_ and the folder's name.
set(MODULE_FOLDER ${PROJECT_BINARY_DIR}/app/modules)  # beside the client
function(client_module)
  cmake_parse_arguments(PARSE_ARGV 0 ARG "" "" "USES;LIBRARIES")
  get_filename_component(name ${CMAKE_CURRENT_SOURCE_DIR} NAME)
  file(GLOB sources CONFIGURE_DEPENDS *.cpp)
  add_library(module_${name} MODULE ${sources})
  set_target_properties(module_${name} PROPERTIES PREFIX "" OUTPUT_NAME ${name} LIBRARY_OUTPUT_DIRECTORY ${MODULE_FOLDER})
  target_include_directories(module_${name} PRIVATE ${PROJECT_SOURCE_DIR}/src)
  target_compile_options(module_${name} PRIVATE -fPIC)  # the last one counts, and builds with sanitizers say -fno-pie
  target_link_libraries(module_${name} PRIVATE ${ARG_LIBRARIES})
endfunction()

function(add_folders)
  file(GLOB lists CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/src/*/*/CMakeLists.txt)
  foreach(list ${lists})
    get_filename_component(folder ${list} DIRECTORY)
    add_subdirectory(${folder})
    get_filename_component(floor ${folder} DIRECTORY)
    get_filename_component(floor ${floor} NAME)
    if(NOT TARGET ${floor})
      add_library(${floor} INTERFACE)
    endif()
    get_filename_component(name ${folder} NAME)
    if(TARGET ${floor}_${name})
      target_link_libraries(${floor} INTERFACE ${floor}_${name})
    endif()
  endforeach()
  if(EXISTS ${PROJECT_SOURCE_DIR}/app/CMakeLists.txt)
    add_subdirectory(${PROJECT_SOURCE_DIR}/app)
  endif()
endfunction()

# add_test_run(NAME PROGRAM [SETTING=VALUE...])   Each has a folder of its own.
function(add_test_run name program)
  set(scratch ${CMAKE_BINARY_DIR}/scratch/${name})
  file(MAKE_DIRECTORY ${scratch}/home/cache)  # the graphics driver's, which won't make it itself
  add_test(NAME ${name} COMMAND ${program} WORKING_DIRECTORY ${scratch})
  # The leak check crashes on what the graphics driver's threads keep, unless it passes over that.
  # The time limit is for what hangs: a busy machine takes long.
  set_tests_properties(${name} PROPERTIES TIMEOUT 1800
    ENVIRONMENT "SOURCES=${PROJECT_SOURCE_DIR};ASAN_OPTIONS=intercept_tls_get_addr=0;LSAN_OPTIONS=suppressions='${PROJECT_SOURCE_DIR}/tests/leaks.txt':print_suppressions=0;XDG_DATA_HOME=${scratch}/home/data;XDG_CACHE_HOME=${scratch}/home/cache;SDL_AUDIODRIVER=dummy;ALSOFT_DRIVERS=null;${ARGN}")
endfunction()

function(add_tests)
  add_test(NAME floors COMMAND ${PROJECT_SOURCE_DIR}/tests/floors.py ${PROJECT_SOURCE_DIR})
  add_test(NAME scripts COMMAND ${PROJECT_SOURCE_DIR}/tests/scripts.sh)
  get_property(folders GLOBAL PROPERTY CLIENT_FOLDERS)
  foreach(path ${folders})
    file(GLOB sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tests/${path}/*.cpp)
    if(NOT sources)
      continue()
    endif()
    folder_target(target ${path})
    add_executable(test_${target} ${sources})
    target_include_directories(test_${target} PRIVATE ${PROJECT_SOURCE_DIR}/tests)
    get_property(uses GLOBAL PROPERTY TEST_USES_${path})
    foreach(used ${uses})
      folder_target(used_target ${used})
      target_link_libraries(test_${target} PRIVATE ${used_target})
    endforeach()
    get_property(libraries GLOBAL PROPERTY TEST_LIBRARIES_${path})
    target_link_libraries(test_${target} PRIVATE ${target} ${libraries} GTest::gtest GTest::gmock GTest::gtest_main)
    get_property(parts GLOBAL PROPERTY TEST_PARTS_${path})
    if(parts)
      foreach(part RANGE 1 ${parts})
        math(EXPR index "${part} - 1")
        add_test_run(${path}/${part} test_${target} GTEST_TOTAL_SHARDS=${parts} GTEST_SHARD_INDEX=${index})
        set_tests_properties(${path}/${part} PROPERTIES COST 100)  # starts first
      endforeach()
    else()
      add_test_run(${path} test_${target})
    endif()
  endforeach()
endfunction()

# Each bench/*.cpp names what it needs in its first line: // uses: engine/scene core/stream
function(add_benchmarks)
  file(GLOB sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/bench/*.cpp)
  foreach(source ${sources})
    get_filename_component(name ${source} NAME_WE)
    file(STRINGS ${source} uses LIMIT_COUNT 1 REGEX "^// uses: ")
    string(REPLACE "// uses: " "" uses "${uses}")
    separate_arguments(uses)
    add_executable(bench_${name} ${source})
    foreach(used ${uses})
      folder_target(used_target ${used})
      target_link_libraries(bench_${name} PRIVATE ${used_target})
    endforeach()
    target_link_libraries(bench_${name} PRIVATE benchmark::benchmark benchmark::benchmark_main)
  endforeach()
endfunction()
