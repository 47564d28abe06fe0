/*
 * Passes the image's transform to ScaleToParent, at the start and whenever SetImageScale is
 * called; without an image nothing happens.
 */
#include "game/legacy/widgets/ImageScaler.h"

#include "game/legacy/widgets/AnyObjectScaler.h"

namespace Keldrath {

COMPONENT(ImageScaler, FIELD(_targetImage), FIELD(_parent), FIELD(_onlyX), HANDLER(SetImageScale))

void ImageScaler::SetImageScale() {
    if (_targetImage) ScaleToParent(_targetImage->Place(), _parent, true, _onlyX);
}

} // namespace Keldrath
