#pragma once
#include "coast/TranslateSetting.hpp"
#include "coast/WorldMapQuestListItem.hpp"
#include "dialogs/TaskComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "ui/AppToggle.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// One kind of quests, with a dot while one of them can be played.
class WorldMapQuestListTab final : public QelComponent
{
public:
    void Initialize(MstQuestTypeEnum questType, bool badgeEnable, const Callback<void(MstQuestTypeEnum)>& onTapTab);
    void SetTab(bool isOn) { _toggle->SetIsOn(isOn); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_badge, _toggle)); }

    Handle<CommonBadge> _badge;
    Handle<AppToggle> _toggle;
};

// All quests that have opened on the coast, by kind.
class WorldMapQuestList final : public TaskComponent
{
public:
    Callback<void(TranslateSetting)> OnTapItem; // the player wants to go there

    void SetUp(); // once; what opens later is seen the next time
    void Open();
    void Close();
    bool IsClose() const { return !_isOpen; }
    bool IsIdle() const override { return _isOpen && TaskComponent::IsIdle(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Routine ComeIn();
    Routine GoOut();
    void OnTapTab(MstQuestTypeEnum questType);
    void UpdateEndlessGrid();
    void OnUpdateItem(int index, SceneObject* cell);
    Routine SelectQuest(Ref<const MstQuestRecord> quest, WorldMapQuestRow::CheckResult playable);

    Handle<ClipPlayer> _animation; // "In", "Default", "Out"
    Handle<QelUIEndlessGrid> _endlessGrid;
    std::vector<Handle<WorldMapQuestListTab>> _questListTab;
    Handle<SceneObject> _emptyText;

    MstQuestTypeEnum _currentQuestType{};
    std::map<MstQuestTypeEnum, List<Ref<const MstQuestRecord>>> _openedQuestTypeTable;
    List<int64_t> _newQuestList; // their mark stays until the list is opened again
    bool _isOpen = false;
};

} // namespace App
