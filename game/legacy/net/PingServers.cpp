/*
 * Times TCP connections to the configured servers on a detached thread and picks the server with
 * the smallest time. TryPing copies the host list and starts the worker, which fills the shared
 * Results and raises their flag; OnFrame watches the flag and chooses the server, or starts
 * another round when time runs out. The worker holds a share of Results and a stop token instead
 * of the component, so it may outlive it.
 */
#include "game/legacy/net/PingServers.h"

#include "engine/core/Time.h"
#include "game/kit/framework/GenericMessageBoxScreen.h"
#include "game/services/texts/ILocalization.h"

#include <thread>

COMPONENT(PingServers, FIELD(Port), HANDLER(TryPing), HANDLER(ShowConnectionProblem))

void PingServers::OnStarted() {
    const List<Server>& servers = _config->PhotonServers;
    PhotonServerDescription = servers.Count() > 0
                                  ? servers[0]
                                  : New<::PhotonServerDescription>(::PhotonServerDescription{"local", "127.0.0.1"});
    TryPing();
    instance = this;
}

void PingServers::TryPing() {
    if (_measuring) return;
    // StopWatching switches the component off after each round, so a new round has to switch it on
    // again.
    SetEnabled(true);
    _measuring = true;
    _runningTime = 0;
    _results->_finished = false;
    std::vector<std::pair<Server, String>> hosts; // the configuration may change while the worker runs
    for (const Server& server : _config->PhotonServers) hosts.emplace_back(server, server->Uri);
    std::thread([hosts, port = Port, results = _results, stop = _stop.get_token()] {
        Times fresh;
        for (const auto& [server, host] : hosts) fresh.emplace_back(server, TcpPingServer(host, port, stop));
        results->Store(fresh);
    }).detach();
}

// Replaces the times of servers already known and keeps those of servers this round did not
// measure. The flag goes up last, so whoever sees it finds the whole round stored.
void PingServers::Results::Store(const Times& fresh) {
    std::lock_guard guard(lock);
    for (const auto& entry : fresh) {
        auto known = std::ranges::find(_pingTime, entry.first, &Times::value_type::first);
        if (known == _pingTime.end())
            _pingTime.push_back(entry);
        else
            *known = entry;
    }
    _finished = true;
}

void PingServers::OnFrame() {
    if (IsResultsReady()) {
        StopWatching();
        PhotonServerDescription = GetFastestServer();
        LogTimes();
    } else if ((_runningTime += engine::Time::Delta) > TimeoutSeconds) {
        StopWatching();
        TryPing();
    }
}

void PingServers::StopWatching() {
    SetEnabled(false);
    _measuring = false;
}

void PingServers::LogTimes() const {
    std::vector<String> members;
    {
        std::lock_guard guard(_results->lock);
        for (const auto& [server, time] : _results->_pingTime)
            members.push_back(Format("\"{}\":{}", server->Uri, time));
    }
    Log::Info("{" + String::Join(",", members) + "}");
}

int PingServers::GetServerResponseTime(const Server& server) const {
    std::lock_guard guard(_results->lock);
    auto found = std::ranges::find(_results->_pingTime, server, &Times::value_type::first);
    return found == _results->_pingTime.end() ? NotMeasured : found->second;
}

// The values for a missing answer are large, so such a server loses to a quick one: of 40, 25 and
// 5000 ms the second wins.
PingServers::Server PingServers::GetFastestServer() const {
    std::lock_guard guard(_results->lock);
    auto fastest = std::ranges::min_element(_results->_pingTime, {}, &Times::value_type::second);
    return fastest == _results->_pingTime.end() ? PhotonServerDescription : fastest->first;
}

int PingServers::TcpPingServer(const String& host, int port, std::stop_token stop) {
    using namespace std::chrono;
    constexpr int Connections = 3;
    auto since = [](steady_clock::time_point then) {
        return duration_cast<milliseconds>(steady_clock::now() - then).count();
    };
    auto start = steady_clock::now();
    int64_t sum = 0;
    // A failed attempt, a failed look-up included, is not counted and is repeated after 50 ms.
    // Times of 20, 30 and 41 ms give 91 / 3 = 30.
    for (int timed = 0; timed < Connections; std::this_thread::sleep_for(50ms)) {
        // Looked at between attempts only. A connection under way is cut short by the stop token,
        // which makes Connect throw and leads back here.
        if (since(start) > NoAnswer || stop.stop_requested()) return NoAnswer;
        try {
            std::vector<IPEndPoint> addresses = IPEndPoint::Resolve(host, port);
            if (addresses.empty()) return NoAddress;
            // The look-up of the name is left out of the time.
            auto before = steady_clock::now();
            auto socket = Connect(addresses[0], addresses[0].address.ss_family, stop);
            sum += since(before);
            timed++;
        } catch (const Error&) { // this attempt does not count
        }
    }
    return static_cast<int>(sum / Connections);
}

std::unique_ptr<TcpSocket> PingServers::Connect(const IPEndPoint& endpoint, int family, std::stop_token stop) {
    auto socket = std::make_unique<TcpSocket>(family);
    // Declared after the socket so that it is destroyed first: its destructor waits for a Close
    // still running on another thread, which needs the pointer.
    std::stop_callback wake(stop, [waiting = socket.get()] { waiting->Close(); });
    socket->Connect(endpoint);
    return socket;
}

void PingServers::ShowConnectionProblem() {
    auto retry = [this] {
        // AutoHide is off, so the handler closes the box itself; a second call finds the field
        // empty and skips this.
        if (auto box = std::exchange(_connectionProblemMessageBox, nullptr)) _gui->Close(*box);
        TryPing();
    };
    _connectionProblemMessageBox = TavrinLib::UI::GenericMessageBoxScreen::Show(
        {.Caption = _localization->Get("SystemConnectionProblemCaption"),
         .Description = _localization->Get("SystemConnectionProblemDescription") + "\n Unable to ping photon servers",
         .ButtonALabel = _localization->Get("SystemConnectionProblemRetry"),
         .ButtonAAction = Bound(this, retry),
         .AutoHide = false});
}
