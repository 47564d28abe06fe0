/*
 * Links an object to its record in the room, which is looked up by `_viewId` each time, so no
 * pointer into the room is kept. Remote calls leave through CallWith and arrive in Answer, which
 * finds the method among the object's components. State passes through Write and Read, which walk
 * the list from FindObserved with one segment for each entry, so both sides need the same
 * components in the same order.
 */
#include "game/net/rooms/NetworkView.h"

#include "game/net/rooms/Remote.h"

#include <sstream>

COMPONENT(NetworkView, FIELD(_observe), FIELD(_viewId))

void NetworkView::OnCreated() {
    if (_viewId != 0) _client->Keep(this);
}

std::function<void(engine::Object&)> NetworkView::Numbered(rooms::ViewId id) {
    return [id](engine::Object& object) {
        Ref<NetworkView> view = object.Find<NetworkView>();
        if (!view) throw Error(fmt::format("{} has no network view", object.Name()));
        view->_viewId = id;
        view->_client->Keep(view);
    };
}

const rooms::View* NetworkView::Record() const {
    rooms::Room* room = _client->LastRoom();
    return room ? room->FindView(_viewId) : nullptr;
}

bool NetworkView::IsMine() const {
    rooms::Room* room = _client->LastRoom();
    // Without a room nobody else could simulate the object, so it counts as one's own.
    return !room || room->IsMine(_viewId);
}

int NetworkView::OwnerId() const {
    const rooms::View* record = Record();
    return record ? record->OwnerId() : 0;
}

rooms::Player* NetworkView::OwnerPlayer() const {
    rooms::Room* room = _client->LastRoom();
    if (!room) return nullptr;
    const rooms::View* record = room->FindView(_viewId);
    return record ? &record->OwnerPlayer() : &room->Master();
}

const List<rooms::Value>& NetworkView::Data() const {
    // Static, because a reference to it is returned.
    static const List<rooms::Value> none;
    const rooms::View* record = Record();
    return record ? record->Data() : none;
}

void NetworkView::CallWith(const String& method, rooms::Receivers to, const List<rooms::Value>& args) const {
    if (_viewId == 0) return Log::Error("{} has no view id, so nobody hears {}", Owner().Path(), method);
    if (rooms::Room* room = _client->LastRoom()) room->Call(_viewId, method, args, to);
}

void NetworkView::Answer(const String& method, const List<rooms::Value>& args) {
    for (const Ref<engine::Component>& component : Owner().All<engine::Component>()) {
        for (const engine::OtherEntry& entry : component->Described().Others()) {
            if (entry.kind != net::RemoteKind || entry.name != method.View()) continue;
            // The cast relies on the check of the kind above: REMOTE rows are the ones that point
            // to a RemoteCode.
            const auto& code = *static_cast<const net::RemoteCode*>(entry.data);
            if (!code.call(component.TryGet(), code.method, args))
                Log::Warning("{}: wrong arguments for {}", Owner().Path(), method);
            // The first component that lists the name ends the search, even if the arguments did
            // not fit.
            return;
        }
    }
    Log::Warning("{} cannot be called by {}", Owner().Path(), method);
}

const std::vector<NetworkView::Observed>& NetworkView::FindObserved() {
    // Once filled, the list is kept, so components added later are not picked up.
    if (!_observed.empty() || _observe.IsNullOrEmpty()) return _observed;
    std::istringstream names(_observe.Std());
    for (std::string name; names >> name;) {
        Observed found{};
        for (const Ref<engine::Component>& component : Owner().All<engine::Component>())
            if (component->Described().Name() == name)
                found = {component, dynamic_cast<IObserved*>(component.TryGet())};
        if (!found.state) Log::Error("{}: {} has no state to stream", Owner().Path(), name);
        // A name without state is listed too, to hold its place: if the second of three is
        // missing, the third still reads the third segment.
        _observed.push_back(found);
    }
    return _observed;
}

void NetworkView::Write(rooms::StreamWriter& state) {
    for (const Observed& one : FindObserved()) {
        if (one.component && one.state) one.state->WriteState(state);
        // Ended even when nothing was written, so that the reader stays in step.
        state.EndSegment();
    }
}

void NetworkView::Read(rooms::StreamReader& state) {
    for (const Observed& one : FindObserved()) {
        // A stream that ends early leaves the remaining components as they are.
        if (!state.NextSegment()) return;
        if (one.component && one.state) one.state->ReadState(state);
    }
}
