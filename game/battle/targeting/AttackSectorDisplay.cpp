/*
 * Keeps the sector picture in step with the vessel: the setters push angles into shader properties
 * and transforms, while enabling and disabling the component switches its camera and image. The
 * sector's width and rotation are also remembered, because SetDirectionAngle compares the marker
 * with them. Set both before the direction, since changing them does not recolour the marker.
 */
#include "game/battle/targeting/AttackSectorDisplay.h"

#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/RawImage.h"

void AttackSectorDisplay::ShowPicture(bool shown) {
    if (_attackSectorCamera) _attackSectorCamera->SetEnabled(shown); // it may have gone first
    if (_attackSectorRawImage) _attackSectorRawImage->SetEnabled(shown);
}

void AttackSectorDisplay::UpdateAvatar(const String& shipTemplate) {
    // The previous copy goes first, so that avatars do not pile up under the spawn point.
    if (_currAvatar) _currAvatar->Destroy();
    String own = Format("SubmarineAvatars/{}_Avatar", shipTemplate);
    _currAvatar = engine::Templates::Read(engine::Templates::Exists(own) ? own : "SubmarineAvatars/Default_Avatar")
                      ->Copy({.parent = &_spawnPos->Owner()});
}

void AttackSectorDisplay::SetFiringSectorAngle(float degrees) {
    static const engine::ShaderName angle("_Angle");
    _firingSectorAngle = degrees;
    for (const Ref<engine::Renderer>& sector : _attackSectorRenderers) sector->Properties.Set(angle, degrees);
}

void AttackSectorDisplay::SetFiringSectorRotation(float degrees) {
    engine::Transform& sector = _attackSectorRenderers.at(0)->Place();
    // The rotation found on the first call is the base for later ones, so turns replace each
    // other: 30 and then 40 gives 40, not 70.
    if (!_firingSectorDefaultRotation) _firingSectorDefaultRotation = sector.LocalRotation();
    _firingSectorRotation = degrees;
    sector.SetLocalRotation(*_firingSectorDefaultRotation * Quat::About(Vec3::Forward(), degrees));
}

void AttackSectorDisplay::SetDirectionAngle(float degrees) {
    static const engine::ShaderName tint("_Color");
    constexpr Colour Inside, Outside = Colour::Hex(0xFF3B30);
    _targetDirection->SetLocalRotation(Quat::About(Vec3::Up(), degrees));
    // Half the width lies on either side of the middle: with a sector 60 wide turned to 40, a
    // direction of 65 is inside (25 off), while 70 (exactly 30 off) is outside.
    bool inside = std::abs(engine::DeltaAngle(_firingSectorRotation, degrees)) < _firingSectorAngle / 2;
    for (const Ref<engine::Renderer>& arrow : _arrows) arrow->Properties.Set(tint, inside ? Inside : Outside);
    if (_pointer) _pointer->Properties.Set(tint, inside ? Inside : Outside);
}

void AttackSectorDisplay::SetAiming(bool outsideAimMode) {
    for (const Ref<engine::Object>& part : _hiddenWhileAiming) part->SetActive(outsideAimMode);
    _attackSectorCamera->draws = !outsideAimMode;
}

COMPONENT(AttackSectorDisplay, FIELD(_attackSectorRenderers), FIELD(_hiddenWhileAiming), FIELD(_spawnPos),
          FIELD(_targetDirection), FIELD(_attackSectorCamera), FIELD(_attackSectorRawImage), FIELD(_arrows),
          FIELD(_pointer))
