# Compiler settings for everything. Results must be equal on all machines, to the bit: no contraction, no fast-math,
# integers wrap.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release)
endif()

option(KELDRATH_UNITY "Compile the files of a folder at once: fastest for a whole build" OFF)
set(KELDRATH_EDITING "" CACHE STRING "Folders whose files compile one by one all the same: game/battle/hud|game/net")
option(KELDRATH_SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -Wno-unused-parameter -Wno-invalid-offsetof -ffp-contract=off -fwrapv
  -ftrack-macro-expansion=0 -fdiagnostics-color=always
  -fmacro-prefix-map=${CMAKE_SOURCE_DIR}=.) # the tests' __FILE__: the same in all work trees, which share the compiler's cache
if(KELDRATH_UNITY)
  add_compile_options(-Wno-subobject-linkage) # files compiled at once count as headers
endif()
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1 -DKELDRATH_DEBUG")
set(CMAKE_CXX_FLAGS_DEV "-O1 -g1")
if(KELDRATH_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize=vptr -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE) # with relative paths, so that all work trees share what one has compiled
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()
