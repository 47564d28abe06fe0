// Measures on a worker thread how fast each room server of the configuration takes a TCP connection, and makes the
// fastest the current one. A measurement that lasts over ten seconds is left to itself, and a new one starts.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/legacy/net/TcpSocket.h"
#include "game/services/Config.h"

#include <mutex>
#include <stop_token>

class ILocalization;
namespace TavrinLib::UI {
class GenericMessageBoxScreen;
class Gui;
} // namespace TavrinLib::UI

class PingServers : public engine::Behaviour {
public:
    using Server = Ref<::PhotonServerDescription>;

    static constexpr int TimeoutSeconds = 10;
    // Response times that are no measurement, in ms.
    static constexpr int NotMeasured = 1000, NoAnswer = 5000, NoAddress = INT32_MAX;

    // The first configured one until a measurement ends; this machine when none is configured.
    static inline Server PhotonServerDescription;
    static inline Ref<PingServers> instance;

    int Port = 80;

    static int CurrentPing() {
        return instance ? instance->GetServerResponseTime(PhotonServerDescription) : NotMeasured;
    }
    int GetServerResponseTime(const Server& server) const;
    Server GetFastestServer() const; // the earlier of equals; the current one while there are no results
    bool IsResultsReady() const { return _results->_finished; }
    void TryPing(); // unless a measurement is running
    void ShowConnectionProblem();

    // These two block. The time is the mean of three connections, in ms.
    static int TcpPingServer(const String& host, int port, std::stop_token stop = {});
    static std::unique_ptr<TcpSocket> Connect(const IPEndPoint& endpoint, int family, std::stop_token stop = {});

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override { _stop.request_stop(); }

private:
    using Times = std::vector<std::pair<Server, int>>;
    // Shared with the workers. Nobody waits for them: a look-up of a name cannot be interrupted.
    struct Results {
        std::mutex lock;
        Times _pingTime;
        std::atomic<bool> _finished = false;

        void Store(const Times& fresh);
    };

    void StopWatching();
    void LogTimes() const;

    Service<Config> _config;
    Service<TavrinLib::UI::Gui> _gui;
    Service<ILocalization> _localization;
    std::shared_ptr<Results> _results = std::make_shared<Results>();
    std::stop_source _stop;
    bool _measuring = false;
    float _runningTime = 0;
    Ref<TavrinLib::UI::GenericMessageBoxScreen> _connectionProblemMessageBox;
};
