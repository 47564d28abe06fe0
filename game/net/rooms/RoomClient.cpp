/*
 * Subscribes to the client's events once, in the constructor, and then lives from the frame: Step
 * dispatches what has arrived and afterwards, when enough time has gone by, streams this client's
 * own views. `_views` ties the two together: Keep fills it, and calls, stream data and destruction
 * find their object there by view id. An id without an object stops nothing; a call for it is
 * logged, the rest is dropped in silence.
 */
#include "game/net/rooms/RoomClient.h"

#include "battlerules/RoomTypes.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/templates/Templates.h"
#include "game/core/PlayerName.h"
#include "game/net/rooms/NetworkView.h"

RoomClient::RoomClient() {
    RegisterBattleTypes();
    engine::Frame::OnIncoming.Subscribe(this, &RoomClient::Step);
    OnViewCreated.Subscribe(this, &RoomClient::MakeObject);
    OnViewDestroyed.Subscribe(this, &RoomClient::DestroyObject);
    OnCall.Subscribe(this, [this](rooms::ViewId view, const String& method, const List<rooms::Value>& args, int) {
        Answer(view, method, args);
    });
    PlayerName::OnNickname.Subscribe(this, [this](const String& name) { SetName(name); });
    OnStream.Subscribe(this, &RoomClient::Read);
    OnEvent.Subscribe(this, &RoomClient::Receive);
}

Ref<NetworkView> RoomClient::Find(rooms::ViewId view) const {
    auto found = _views.find(view);
    return found == _views.end() ? Ref<NetworkView>() : found->second;
}

void RoomClient::Keep(const Ref<NetworkView>& view) {
    // A reference can turn empty while its id stays in the map, so such entries are swept out
    // before the new one goes in.
    std::erase_if(_views, [](const auto& entry) { return !entry.second; });
    _views[view->ViewId()] = view;
}

void RoomClient::Step() {
    Dispatch();
    _sinceStream += engine::Time::RealDelta; // the time since the start grows too coarse within weeks
    // The limit is 0.1 s. Frames of 0.04 s reach 0.12 s at the third, which streams; the 0.02 s
    // left over are dropped with the reset.
    if (!CurrentRoom() || IsOffline() || _sinceStream < 1 / StreamsPerSecond) return;
    _sinceStream = 0;
    StreamViews();
}

void RoomClient::StreamViews() {
    for (const auto& [id, view] : _views) {
        if (!view || !CurrentRoom()->IsMine(id) || view->FindObserved().empty()) continue;
        // One writer serves all views and must be emptied for each, or a view would send its
        // predecessor's state too.
        _state.Clear();
        view->Write(_state);
        CurrentRoom()->Stream(id, _state);
    }
}

// The template's name comes from another client: only what has a network view can be made that way.
void RoomClient::MakeObject(rooms::View& view) {
    // A name with a dot is turned away before anything is loaded.
    bool isName = view.Template().View().find('.') == std::string_view::npos;
    Ref<engine::Object> stored = isName ? engine::Templates::Load(view.Template()) : Ref<engine::Object>();
    if (!stored || !stored->Find<NetworkView>())
        return Log::Error("No object \"{}\" for view {}", view.Template(), view.Id());
    stored->Copy({.position = view.Start().position,
                  .rotation = view.Start().rotation,
                  .before = NetworkView::Numbered(view.Id())});
}

void RoomClient::DestroyObject(rooms::View& view) {
    if (Ref<NetworkView> made = Find(view.Id())) made->Owner().Destroy();
}

void RoomClient::Answer(rooms::ViewId view, const String& method, const List<rooms::Value>& args) {
    if (Ref<NetworkView> called = Find(view))
        called->Answer(method, args);
    else
        Log::Warning("View {} has no object to hear {}", view, method);
}

void RoomClient::Read(rooms::ViewId view, rooms::StreamReader& state) {
    if (Ref<NetworkView> streamed = Find(view)) streamed->Read(state);
}

// What the battle's plug-in says. Nobody else can.
void RoomClient::Receive(uint8_t code, const rooms::Value& content, int sender) {
    if (code != 10 || sender != 0) return;
    // Only code 10 from sender 0 gets here, with its bytes under key 0 of a map.
    auto bytes = content.As<Map<int, Bytes>>().At(0);
    _serverMessages->Receive(CurrentRoom() ? CurrentRoom()->Name() : String(), bytes.Span());
}
