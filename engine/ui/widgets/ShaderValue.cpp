/*
 * Plays a curve into one material property: Play resets the clock, and OnFrame advances and writes
 * it until the duration is reached. The material is copied once and the copy set on the graphic,
 * so writes leave the original alone.
 */
#include "engine/ui/widgets/ShaderValue.h"

#include "engine/core/Time.h"
#include "engine/render/Material.h"

namespace engine {

void ShaderValue::Play() {
    _passed = 0;
    Ref<Graphic> graphic = Find<Graphic>();
    if (!_material && graphic && graphic->Material()) {
        _material = graphic->Material()->Copy();
        graphic->SetMaterial(_material);
    }
    Write();
}

void ShaderValue::OnFrame() {
    if (!IsPlaying()) return;
    _passed += Time::Delta;
    Write();
}

void ShaderValue::Write() {
    // With no duration, the curve's end is written at once.
    float share = _seconds > 0 ? std::min(_passed / _seconds, 1.f) : 1;
    if (_material && !_property.IsNullOrEmpty()) _material->Set(_property, _curve.At(share * _curve.Length()));
}

COMPONENT(ShaderValue, FIELD(_property), FIELD(_curve), FIELD(_seconds), HANDLER(Play))

} // namespace engine
