/*
 * Builds the marks of a reload display and fills them with progress; CreateBullets has to run
 * before UpdateReloadBar, which fills just the bullets that exist.
 */
#include "game/battle/hud/ship/UIReloading.h"

#include "engine/ui/widgets/Image.h"
#include "game/battle/hud/ship/UIBulletReloading.h"

COMPONENT(UIReloading, FIELD(_separatorsContainer), FIELD(_bulletsContainer), FIELD(_bulletPrefab),
          FIELD(_separatorPrefab))
COMPONENT(UIWeaponReloading, BASE(UIReloading))

template <class T> static void SpawnObjects(const engine::Object& prefab, engine::Transform& container,
                                            std::vector<Ref<T>>& list, int count) {
    // Adds what is missing: a list of 3 gets two more for a count of 5, and none for a count of 2.
    while (std::ssize(list) < count) {
        Ref<engine::Object> made = prefab.Copy({.parent = &container.Owner()});
        made->SetActive(true);
        list.push_back(made->Find<T>());
    }
}

void UIReloading::CreateBullets(int count, S::WeaponShootHandleType handleType) {
    _currenWeaponHandleType = handleType;
    bool individual = handleType == S::WeaponShootHandleType::INDIVIDUAL;
    _separatorsContainer->Owner().SetActive(!individual);
    if (!individual) SpawnObjects(*_separatorPrefab, *_separatorsContainer, _separators, count);
    // Shots that don't reload one by one share a single bullet as their bar.
    SpawnObjects(*_bulletPrefab, *_bulletsContainer, _bullets, individual ? count : 1);
}

void UIReloading::UpdateReloadBar(std::span<const float> progress) {
    for (size_t i = 0; i < std::min(_bullets.size(), progress.size()); i++) _bullets[i]->Show(progress[i], 1);
    // Individual bullets stay in view when full, while the single bar hides at 1 or without any
    // progress.
    Owner().SetActive(_currenWeaponHandleType == S::WeaponShootHandleType::INDIVIDUAL ||
                      (!progress.empty() && progress[0] < 1));
}
