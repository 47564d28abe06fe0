# cmake -D SOURCES=sharedlogic -D OUTPUT=file.cpp -P SharedLogicCrc.cmake
# writes the checksum of the state engine's code. Comments and layout don't count.
file(GLOB_RECURSE files ${SOURCES}/*.h ${SOURCES}/*.cpp)
list(SORT files)
set(all)
foreach(file ${files})
  file(READ ${file} text)
  string(REGEX REPLACE "//[^\n]*" "" text "${text}")
  string(REGEX REPLACE "[ \t\n]+" "" text "${text}")
  string(APPEND all "${text}")
endforeach()
string(SHA256 sum "${all}")
string(SUBSTRING ${sum} 0 8 sum)
file(WRITE ${OUTPUT} "#include \"sharedlogic/engine/SharedLogicCrc.h\"\n\nconst uint32_t BuiltSharedLogicCrc = 0x${sum};\n")
