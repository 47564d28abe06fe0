#include "game/start/AgreementPopup.h"

COMPONENT(AgreementPopup, HANDLER(Accept))
