#pragma once
#include "coast/TranslateSetting.hpp"
#include "coast/WorldMapQuestSelectItemParent.hpp"
#include "coast/WorldMapSpotInfoWindow.hpp"
#include "dialogs/Dialog.hpp"
#include "dialogs/TaskComponent.hpp"
#include "engine/Reply.hpp"
#include "kit/coast/CoastGuide.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// One place on the coast: who is there, and the quests that have opened. It leads into them, and shows what came of one
// when the player returns.
class WorldMapQuestSelect final : public TaskComponent
{
public:
    Callback<void(TranslateSetting)> OnToOtherPlace; // the player would rather go there

    void Initialize(const TranslateSetting& setting);
    void SetClearQuest(int64_t questId, const List<Ref<ItemModel>>& rewards); // for the next time that it opens
    void Open();
    void Close();
    bool IsClose() const { return !_isOpen; }
    bool IsIdle() const override { return _isOpen && TaskComponent::IsIdle(); }

    Routine ShowTutorial(int64_t questId); // until the player has chosen it; closes when it isn't there

private:
    using Quests = List<Ref<const MstQuestRecord>>;
    using CheckResult = WorldMapQuestRow::CheckResult;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    // ---- the place
    Routine ComeIn();
    Routine WaitForPictures();
    void Stay();
    Routine GoOut();
    Quests CreateQuestList(int64_t questSetId) const;
    void SetCharacter(int64_t placeNavigateId);
    void SetUpEndlessGrid();
    void OnUpdateItem(int index, SceneObject* cell);
    int GetIndex(int64_t questId) const; // below 0: it isn't listed
    Routine ShowInfo();
    Routine ShowAbility(Ref<const MstAbilityPanelSetRecord> panelSet);

    // ---- into a quest
    void OnTapItem(Handle<WorldMapQuestSelectItem> item);
    Routine SelectQuest(Ref<const MstQuestRecord> quest);
    Reply<bool> ShowDetail(Ref<const MstQuestRecord> quest); // whether the player sets out
    Routine StartQuest(Ref<const MstQuestRecord> quest);
    Routine ShowDialogs(std::vector<Ref<Dialog::Setting>> dialogs); // until one of them leads elsewhere

    // ---- what came of one: WorldMapQuestClear.cpp
    Routine UpdateQuestClear();
    Routine RarityBreakResult(Ref<const MstQuestRecord> quest);
    Routine UnlockAbilityPanel(Ref<const MstQuestRecord> quest);
    std::vector<Ref<Dialog::Setting>> MakeNewsDialogs(const Quests& playable, const Quests& locked);

    Handle<Image> _backgroundImage, _iconImage;
    Handle<Label> _placeName;
    Handle<AppButton> _placeInfoButton;
    Handle<ClipPlayer> _animation; // "In", "Out", "Default", "Dun_In", "Dun_Out"
    Handle<CoastGuide> _guide;
    Handle<SceneObject> _emptyText, _cover;
    Handle<SceneObject> _loading; // in place of all, until its pictures are there
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<SceneObject> _nullWindow; // for what lies over it
    Handle<SceneObject> _root, _overlay; // of the screen: all of it, and what lies above this panel
    Ref<const Template> _questDetailTemplate, _rarityBreakResultTemplate, _bondStoryResultTemplate,
        _abilityWindowTemplate, _spotInfoTemplate;

    TranslateSetting _placeSetting;
    Text _placeInfo;
    int64_t _questSetId = 0;
    Quests _questList;
    List<int64_t> _newMarkQuest; // their mark stays until the place is looked at again
    SpriteManager::LoadInfo _backLoadInfo, _iconLoadInfo;
    Handle<QuestDetail> _questDetail;
    int64_t _clearQuestId = 0;
    List<Ref<ItemModel>> _clearRewards; // that nobody has told of yet
    std::optional<TranslateSetting> _toOtherPlace;
    bool _isOpen = false, _resetGridPosition = false;
    bool _isTaught = false; // the next tap is a lesson's, and begins its quest at once
};

} // namespace App
