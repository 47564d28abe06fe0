// Gives all meshes on and below its object a finer material, on the platforms that the template was made for.
#pragma once

#include "engine/core/Component.h"
#include "engine/render/Material.h"

ENUM_HERE(ReplaceMaterialType, REPLACE_RECURSE, REPLACE_CUSTOM) // the second leaves it to others

class ReplaceMaterials : public engine::Component {
public:
    Ref<engine::Material> mobile, desktop;
    ReplaceMaterialType ReplaceType = ReplaceMaterialType::REPLACE_RECURSE;

    void ReplaceFor(int platformCode);

protected:
    void OnCreated() override;
};
