// One text of the game in every language. A language that a row leaves out is null.
#pragma once

#include "sharedlogic/layouts/Types.h"

RECORD(S, LocalizationDef, (NoKey, Id, String), (NoKey, en_US, String), (NoKey, ru_RU, String), (NoKey, fr_FR, String),
       (NoKey, it_IT, String), (NoKey, de_DE, String), (NoKey, es_ES, String), (NoKey, es_MX, String),
       (NoKey, ja_JP, String), (NoKey, ko_KR, String), (NoKey, pt_PT, String), (NoKey, pt_BR, String),
       (NoKey, zh_CN, String), (NoKey, zh_TW, String), (NoKey, id_ID, String))
