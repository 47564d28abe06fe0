/*
 * Registers a level's fields and asks the localization service for its name at each call, so no
 * text is kept here.
 */
#include "game/legacy/catalogues/Level.h"

#include "base/Container.h"
#include "engine/core/Class.h"
#include "engine/render/Sprite.h"
#include "game/services/texts/ILocalization.h"

DATA(Level, FIELD(_levelName), FIELD(_gameModes), FIELD(_isEnabled), FIELD(_serverImage), FIELD(_mapSplash))

String Level::LocalizedName() const { return ContainerHolder::Get().Resolve<ILocalization>()->Get(_levelName); }
