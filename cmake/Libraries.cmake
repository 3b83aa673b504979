# The libraries from outside, under the names that folders ask for them by.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

foreach(entry
    "zlib zlib" "lz4 liblz4" "zip libzip" "crypto libcrypto" "curl libcurl" "sdl2 sdl2" "gles glesv2"
    "freetype freetype2" "png libpng" "jpeg libjpeg" "openal openal" "luajit luajit" "protobuf protobuf"
    "ffmpeg libavformat libavcodec libavutil libswscale libswresample")
  separate_arguments(entry)
  list(POP_FRONT entry name)
  pkg_check_modules(PC_${name} REQUIRED IMPORTED_TARGET ${entry})
  add_library(${name} INTERFACE)
  target_link_libraries(${name} INTERFACE PkgConfig::PC_${name})
endforeach()

if(BUILD_TESTS)
  find_package(GTest REQUIRED)
endif()
if(BUILD_BENCH)
  find_package(benchmark REQUIRED)
endif()
