/*
 * Makes a fresh copy at its own position and rotation on each enabling, and destroys it on
 * disabling.
 */
#include "game/legacy/widgets/ObjectInstantiator.h"

COMPONENT(ObjectInstantiator, FIELD(_prefab))

void ObjectInstantiator::OnEnabled() {
    if (_prefab) _instansiatedObject = _prefab->Copy({.position = Place().Position(), .rotation = Place().Rotation()});
}

void ObjectInstantiator::OnDisabled() {
    if (_instansiatedObject) _instansiatedObject->Destroy();
}
