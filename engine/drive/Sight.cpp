#include "engine/drive/Sight.h"

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/text/Markup.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/canvas/Clip.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/canvas/Raycaster.h"
#include "engine/ui/widgets/Control.h"
#include "engine/ui/widgets/Text.h"

namespace engine::Sight {

namespace {

Rect Common(const Rect& a, const Rect& b) {
    Vec2 min(std::max(a.x, b.x), std::max(a.y, b.y));
    Vec2 max(std::min(a.x + a.width, b.x + b.width), std::min(a.y + a.height, b.y + b.height));
    return Rect::Between(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
}

Vec2 ToScreen(const Canvas& canvas, Vec3 world) {
    Camera* camera = canvas.Camera();
    return canvas.Kind() == CanvasKind::overlay || !camera ? world.XY() : camera->WorldToScreen(world).XY();
}

Rect ScreenRect(const UiTransform& place, const Canvas& canvas) {
    Vec2 min(1e9f), max(-1e9f);
    for (Vec3 corner : place.WorldCorners()) {
        Vec2 point = ToScreen(canvas, corner);
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return Rect::Between(min, max);
}

// The part of an interface element that the picture and the clips above it leave over.
Rect SeenRect(const Object& object, const Canvas& canvas) {
    Vec2 screen = Screen::Size();
    Rect seen = Common(ScreenRect(UiTransform::Of(object), canvas), {0, 0, screen.x, screen.y});
    for (const Ref<Clip>& clip : object.All<Clip>(Up))
        if (clip->Enabled()) seen = Common(seen, ScreenRect(UiTransform::Of(*clip), canvas));
    return seen;
}

bool IsEmpty(const Rect& rect) { return rect.width <= 0 || rect.height <= 0; }

bool IsShown(const Graphic& graphic) {
    return graphic.Enabled() &&
           graphic.Colour().a * graphic.RendererAlpha() * CanvasGroup::AlphaOf(graphic.Owner()) > 0;
}

// All that is seen of an interface element and what lies on it.
Rect SeenPart(const Object& object, const Canvas& canvas) {
    std::vector<Ref<Graphic>> graphics = object.All<Graphic>(Down);
    Rect own = SeenRect(object, canvas), any;
    if (graphics.empty()) return CanvasGroup::AlphaOf(object) > 0 ? own : Rect();
    bool shown = false;
    for (const Ref<Graphic>& graphic : graphics) {
        if (!IsShown(*graphic)) continue;
        Rect part = SeenRect(graphic->Owner(), canvas);
        if (IsEmpty(part)) continue;
        if (IsEmpty(any)) any = part;
        shown = true;
    }
    return !shown ? Rect() : IsEmpty(own) ? any : own;
}

struct Glimpse {
    Rect rect; // of an interface element
    Vec2 point;
    bool visible = false;
};

Glimpse LookAt(const Object& object) {
    if (!object.IsActiveInHierarchy() || object.IsLeaving()) return {};
    if (Ref<Canvas> canvas = Canvas::RootOf(object)) {
        Rect rect = canvas->Enabled() ? SeenPart(object, *canvas) : Rect();
        return {rect, rect.Centre(), !IsEmpty(rect)};
    }
    Ref<Camera> camera = Camera::Main();
    if (!camera) return {};
    Ref<Renderer> renderer = object.Find<Renderer>(Down);
    Vec3 point = camera->WorldToScreen(renderer ? renderer->WorldBounds().centre : object.Place().Position());
    Vec2 screen = Screen::Size();
    return {{}, point.XY(), point.z > 0 && Rect{0, 0, screen.x, screen.y}.Contains(point.XY())};
}

// The nearest object upwards that does something with a press.
const Object* TakerOf(const Object& object) {
    for (const Transform* place = &object.Place(); place; place = place->Parent()) {
        const Object& one = place->Owner();
        if (one.Find<IPointerClick>() || one.Find<IPointerDown>() || one.Find<IDrag>()) return &one;
    }
    return nullptr;
}

bool Reaches(const Object& hit, const Object& object, const Object* taker) {
    return hit.Place().IsBelow(object.Place()) || (taker && TakerOf(hit) == taker);
}

} // namespace

bool IsVisible(const Object& object) { return LookAt(object).visible; }
Vec2 Centre(const Object& object) { return LookAt(object).point; }

static bool IsLocked(const Object& object) {
    const Object* taker = TakerOf(object);
    Ref<Control> control = taker ? taker->Find<Control>() : Ref<Control>();
    return control ? !control->Reacts() : !CanvasGroup::LetsInteract(object);
}

std::optional<Vec2> Reach(const Object& object) {
    if (IsLocked(object)) return {};
    Glimpse seen = LookAt(object);
    const Object* taker = TakerOf(object);
    // The middle first, then whatever else a finger would find.
    constexpr float shares[] = {0.5f, 0.3f, 0.7f, 0.1f, 0.9f};
    for (float y : shares)
        for (float x : shares) {
            Vec2 point = IsEmpty(seen.rect) ? seen.point : seen.rect.Min() + seen.rect.Size() * Vec2(x, y);
            Ref<Graphic> hit = Raycaster::HitAt(point);
            if (hit ? Reaches(hit->Owner(), object, taker) && PressGuard::Lets(*hit) : IsEmpty(seen.rect)) return point;
        }
    return {};
}

Vec2 PressPoint(const Object& object) {
    if (std::optional<Vec2> point = Reach(object)) return *point;
    if (IsLocked(object)) throw Error("it is locked");
    Ref<Graphic> cover = Raycaster::HitAt(Centre(object));
    if (!cover) throw Error("nothing on it takes a press");
    if (Reaches(cover->Owner(), object, TakerOf(object))) throw Error("it has only just come");
    throw Error(fmt::format("it is covered by {}", PathOf(cover->Owner())));
}

std::vector<String> Texts(const Object& object) {
    std::vector<String> texts;
    for (const Canvas* canvas : Canvas::All())
        for (const Graphic* graphic : canvas->Graphics()) {
            if (!dynamic_cast<const Text*>(graphic) || !graphic->Place().IsBelow(object.Place())) continue;
            String text = TextOn(graphic->Owner());
            if (!text.IsNullOrEmpty() && IsVisible(graphic->Owner())) texts.push_back(text);
        }
    return texts;
}

String TextOn(const Object& object) {
    Ref<Text> text = object.Find<Text>();
    return !text ? String() : text->Markup() ? engine::Markup::Plain(text->GetText()) : text->GetText();
}

String PathOf(const Object& object) {
    Ref<Object> parent = object.Parent();
    return (parent ? PathOf(*parent) : String("")) + "/" + object.Name();
}

} // namespace engine::Sight
