// Shows or hides a part of a screen, given as its object or as a component of it. Templates may leave parts out.
#pragma once

namespace Keldrath {

void Show(const auto& part, bool on) {
    if (!part) return;
    if constexpr (requires { part->SetActive(on); })
        part->SetActive(on);
    else
        part->Owner().SetActive(on);
}

} // namespace Keldrath
