#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "hub/quest/QuestResultData.hpp"
#include "records/master/message_ids_names.hpp"

namespace App
{

class CommonBackground;
class CommonFlagBackground;
class QuestResultItemList;
class QuestResultMission;
class QuestResultTitle;
class ResultPlayerRank;
class ResultPlayerRankUp;

// All that is told of a quest that was finished, a step each: where it was, the stars, the player's rank, what was
// found, and who came closer.
class QuestResultInfo final : public QelComponent
{
public:
    struct Setting
    {
        Handle<SceneObject> UIRoot; // for the windows over it
        Ref<QuestResultData> QuestResult;
        MstEventTypeEnum EventType = MstEventTypeEnum::Normal; // any other one has neither stars nor rank
        std::string PlaceName = {}; // of an event; empty: the quest's own
    };

    void SetSetting(Setting setting) { _setting = std::move(setting); }
    Routine StartTitle(); // the others come in with it
    Routine WaitMission();
    Routine WaitRank();
    Routine WaitItem();
    Routine StartItem(); // for results that are told without the steps above; nothing when nothing was found
    Routine StartWorldLayerBondUp();
    void HideBgParticle();
    void PlayShake();

    bool CheckStarMissionEnable() const;
    bool CheckAchieve(MstDungeonStarEnum star) const;
    bool CheckFirstAchieve(MstDungeonStarEnum star) const;
    bool CheckWorldLayerBondResult() const;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    const QuestElementResultDungeonData* Dungeon() const { return _setting.QuestResult->GetElementResultDungeonData(); }
    const DungeonResultData* Found() const; // in it
    bool IsNormal() const { return _setting.EventType == MstEventTypeEnum::Normal; }
    std::string PlaceAndName() const;
    Routine ShowClearRewards(MstMessageTypeEnum title, std::vector<EnumTagType> tags) const;
    void PlayInMission();
    void PlayInRank();
    void PlayInItem();

    Handle<Canvas> _infoCanvas;
    Handle<SceneObject> _bgTop, _nullBondResult;
    Handle<SceneObject> _noStars; // in their place
    Handle<ClipPlayer> _anim; // "Shake01"
    Handle<CommonFlagBackground> _flagBg;
    Handle<CommonBackground> _bg;
    Handle<QuestResultTitle> _title;
    Handle<QuestResultMission> _mission;
    Handle<QuestResultItemList> _itemList;
    Handle<ResultPlayerRank> _playerRank;
    Handle<ResultPlayerRankUp> _playerRankUp;
    Ref<const Template> _resultBondUp;
    Setting _setting;
};

} // namespace App
