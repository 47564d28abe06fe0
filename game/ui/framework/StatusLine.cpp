#include "game/ui/framework/StatusLine.h"

namespace Keldrath {
COMPONENT(StatusLine, FIELD(_text))
}
