#include "Sprites.h"

#include <cstdio>
#include <exception>

// spritesmith SOURCES LIST PORTRAITS OUTPUT CACHE: builds the sprite atlases of the interface.
int main(int count, char** args) {
    if (count != 6) {
        std::fprintf(stderr, "usage: spritesmith SOURCES LIST PORTRAITS OUTPUT CACHE\n");
        return 2;
    }
    try {
        art::BuildAtlases({args[1], args[2], args[3], args[4], args[5]});
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
