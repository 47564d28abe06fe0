#include "game/ui/widgets/SignatureItem.h"

COMPONENT(SignatureItem)
