// The size of which the water's buffers take their shares.
#pragma once

#include "game/scenery/water/SingletonBehaviour.h"

class BufferComposer : public SingletonBehaviour<BufferComposer> {
public:
    static int RTWidth();
    static int RTHeight();
};
