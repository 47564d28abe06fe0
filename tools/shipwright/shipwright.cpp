#include "Yard.h"

#include <cstdio>
#include <exception>

// shipwright RECIPE OUT.glb [PORTRAITS]: builds a model, and its card pictures into the folder PORTRAITS.
int main(int count, char** args) {
    if (count < 3 || count > 4) {
        std::fprintf(stderr, "usage: shipwright RECIPE OUT.glb [PORTRAITS]\n");
        return 2;
    }
    try {
        shipwright::BuildModel(args[1], args[2], count > 3 ? args[3] : "");
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
