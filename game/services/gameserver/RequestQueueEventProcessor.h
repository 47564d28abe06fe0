// Tells the player what went wrong between client and game server, and decides when to stop talking to it. The first
// fatal thing freezes the request queue and shows one box, which stays until the game is started again; trouble with
// the connection comes and goes.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/services/IMessageBoxes.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/LocalizationData.h"
#include "sharedlogic/tables/Definitions.h"

class RequestQueueEventProcessor : public engine::Behaviour {
public:
    // Raised by the command processor with the message of a critical error of the state engine.
    static inline Event<const String&> OnSharedLogicExceptionEvent;

    bool CriticalError() const { return _criticalError; }
    // Compares the design tables with the server's and logs which differ. For developers.
    void RequestServerDefs();
    // Does nothing: the client starts no program to compare two texts. `RequestServerDefs` logs the differences.
    static void CompareStringsInMergeTool(const String& /*prefix*/, const String& /*server*/,
                                          const String& /*client*/) {}

    String IosMarketUrl = "https://keldrath.example/ios"; // the game's pages in the stores
    String AndroidMarketUrl = "https://keldrath.example/android";

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    // How each situation looks; a game may show them in its own way.
    virtual void OnSharedLogicException(const String& message);
    virtual void ShowWrongSessionMessagebox(const String& code);
    virtual void ShowBannedMessage(const String& reason);
    virtual void ShowDefaultCriticalServerError(const String& message);
    virtual void ShowMaintenanceMessagebox();
    virtual void ShowNoResponse(const String& message);
    virtual void HashCheckMismatch(const String& debugInfo);
    virtual void ShowOldVersionAndroid();
    virtual void ShowOldVersionIos();
    virtual void ShowConnectionProblem();
    virtual void ShowDefenitionsUpdatedMessage();
    virtual void CloseConnectionProblemMessage();
    virtual void UpdateStatusMessageText(const String& text);
    virtual void HideStatusMessage();
    virtual String MarketUri() const;

private:
    bool TakeCriticalError(); // true for the first one only
    void OnFailedRequest(const Ref<S::Response>& response, const std::exception& error);
    void OnConnectionProblem();
    void OnServerCannotStore();
    void OnConnectionRestored(const Ref<S::Response>& response);
    void OnDefsUpdated();
    void TryShowMaintenanceMessagebox();
    void ShowOldVersion(const char* descriptionKey);
    bool IsIos() const;
    void CompareDefinitions(const Ref<DataCollection>& data) const;
    Ref<Referable> ShowBox(const char* captionKey, const String& description, bool autoHide = false);

    Service<RequestQueue> _requestQueue;
    Service<ILocalization> _localization;
    Service<Config> _config;
    Service<IMessageBoxes> _gui;
    Service<SharedTime> _sharedTime;
    Service<Definitions> _clientDefinitions;

    Ref<Referable> _connectionProblemMessageBox;
    std::optional<DateTime> _maintenanceBeginTimestamp;
    int64_t _shownSecondsLeft = -1;
    bool _criticalError = false;
    bool _hasAnswer = false; // of this run of the game
};
