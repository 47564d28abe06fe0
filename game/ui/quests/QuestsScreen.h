// A page with the quests of one class. It builds its list anew, from pooled rows, whenever the module's list changes,
// and fills it up with empty rows. The game's pages derive from UiQuestScreen.
#pragma once

#include "engine/ui/widgets/Scrollbar.h"
#include "game/kit/framework/Gui.h"
#include "game/ui/quests/Quest.h"
#include "sharedlogic/modules/QuestEventsModule.h"

#include <deque>

namespace TavrinLib::Quests {

class QuestsScreen : public engine::Behaviour {
public:
    virtual void Rebuild();
    bool AnyUnclaimedQuests() const { return _questModule->AnyCompletedQuests(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    virtual void UpdateScreen(); // twice a second
    virtual void SetRerollText(int32_t value);
    virtual bool IsListed(const QuestDef& def, const Ref<QuestState>& state) const;

    int CreateQuest(); // the rows alone; gives their number
    int32_t RerollsLeft() const;
    bool HasQuestsToReroll() const { return _questModule->HasQuestsToReroll(_sharedTime->Now(), _questClass); }
    String RemainTimeText(const String& key) const; // of the week
    void FollowWeek();

    String _questClass = QuestClass::Regular;
    Service<QuestModule> _questModule;
    Service<SharedTime> _sharedTime;
    Service<ILocalization> _localizationData;

private:
    // Hidden copies of a template, under the list.
    class RowPool {
    public:
        void Fill(const Ref<engine::Object>& prefab, engine::Transform& container, int count);
        Ref<engine::Object> Take();
        void ReturnAll();

    private:
        Ref<engine::Object> Make() const;

        Ref<engine::Object> _prefab, _parent;
        std::deque<Ref<engine::Object>> _free;
        std::vector<Ref<engine::Object>> _used;
    };

    static constexpr int countPoolQuest = 10; // the length to which empty rows fill the list

    engine::Routine Refresh();
    void AddPlaceholders(int count);
    void SetBackColorForAll();
    void OnRerollFailed(TimeSpan timeToNextReroll);
    void OnQuestError(const String& message) { Log::Error("{}", message); }

    Ref<engine::Object> _questPrefab;
    Ref<engine::Transform> _questContainer;
    Colour _evenQuestColor, _unevenQuestColor;
    int sizeQuestPool = 20;
    // Optional.
    Ref<engine::Object> _emptyQuestPrefab, _noQuestsAvailable;
    Ref<engine::Text> _counters, _seasonRemainTime;
    Ref<engine::Button> _closeButton;
    Ref<engine::Image> _seasonProgressBar;
    Ref<engine::Scrollbar> scrollbarContent;

    RowPool _poolQuest, _poolEmpty;
    int32_t _lastValue = -1; // of the replacements that are left
    Service<Gui> _gui;
    Service<QuestEventsModule> _questEventsModule;
    Service<Map<String, Ref<QuestDef>>> _questDefsDictionary;
};

// The frame around the pages.
class QuestsTabsScreen : public engine::Behaviour {
public:
    virtual void Close() { _gui->GoBack(); }
    virtual void SelectTab(const String&) {}

private:
    Service<Gui> _gui;
};

} // namespace TavrinLib::Quests

using TavrinLib::Quests::QuestsTabsScreen;
