// A console for developers, as a debug window (F1): all that was logged since it was made, and the tree of the loaded
// scenes with those fields of the chosen object that templates can set, which it only reads. The window "Screens" makes
// it; the first one stays until the application ends.
#pragma once

#include "engine/core/Behaviour.h"

#include <deque>
#include <unordered_set>

class ObjectsStatistic : public engine::Behaviour {
public:
    enum class Mode { Console, GameObjects, Objects }; // the last has no view of its own
    static constexpr const char* WindowName = "Objects statistic";
    static constexpr size_t MostMessages = 1000;
    static inline Ref<ObjectsStatistic> instance;

    Mode mode = Mode::GameObjects;
    Ref<engine::Object> current;

    static void Log(const String& message); // without a console, to the log
    const std::deque<String>& Messages() const { return _debugMessages; }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Keep(const String& message);
    void Scan();
    void Draw();
    void DrawMessages() const;
    void DrawBrowser();
    void DrawRow(const Ref<engine::Object>& object, int depth);

    std::vector<Ref<engine::Object>> gos; // the active roots at the last scan, by name
    float _nextScan = 0;
    bool _showDebugWindow = true;
    std::deque<String> _debugMessages;
    std::unordered_set<int> _unfolded; // ids of objects
};
