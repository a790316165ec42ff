#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/coast/WorldMapAbilityIcon.hpp"
#include "kit/coast/WorldMapIndicatorLayout.hpp"
#include "kit/coast/WorldMapKeyCharaIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/marks/CommonInfoTimeLimit.hpp"
#include "records/master/quest.hpp"

namespace App
{

// Base of the rows that stand for a quest of the coast: whose it is, what it brings and opens, whether it can be
// played. A look may leave marks out.
class WorldMapQuestRow : public QelComponent
{
public:
    using CheckResult = CalcQuest::QuestPlayableCheckResultEnum;

    enum class Look
    {
        Style,
        Sub,
        RarityBreak,
        Fragment,
        EventStory,
        None // such quests stand elsewhere
    };
    static Look GetLook(MstQuestTypeEnum type);

    // The place is asked for its picture, if the quest isn't about somebody's coat.
    virtual void Initialize(const Ref<const MstQuestRecord>& quest, const Ref<const MstWorldMapPlaceRecord>& place,
        CheckResult playable, bool isNew);
    const Ref<const MstQuestRecord>& GetQuestRecord() const { return _questRecord; }
    CheckResult GetPlayableCheckResult() const { return _playable; }
    bool IsPlayable() const { return _playable == CheckResult::Playable; }

protected:
    void Bind(SceneFields& fields) override;
    virtual void LoadStylePicture(int64_t styleId) = 0;

    Handle<Image> _itemImage; // a person or a place
    SpriteManager::LoadInfo _loadInfo;
    std::vector<Handle<ItemModelIcon>> _itemModelIcons; // what it gives the first time

private:
    void ShowPicture(const MstWorldMapPlaceRecord* place);
    void ShowMarks();
    void ShowRewards();

    Handle<SceneObject> _nullStyle, _nullIcon; // around a person's picture, and a place's
    Handle<SceneObject> _lockIcon, _lockBase, _newMark, _rarityBreakIcon, _eventStoryIcon, _sideStoryInfo;
    Handle<SceneObject> _behindDoor; // where whoever it is about stands
    Handle<CommonInfoTimeLimit> _commonInfoTimeLimit;
    Handle<WorldMapIndicatorLayout> _worldMapIndicatorLayout;
    Handle<ClipPlayer> _toggleAnimation; // "Default": now the new mark, now the time
    Handle<WorldMapAbilityIcon> _abilityIcon;
    Handle<WorldMapKeyCharaIcon> _keyCharaIcon;

    Ref<const MstQuestRecord> _questRecord;
    CheckResult _playable{};
};

} // namespace App
