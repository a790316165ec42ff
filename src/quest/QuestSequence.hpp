#pragma once
#include "core/QelComponent.hpp"
#include "core/SceneDefine.hpp"
#include "engine/Reply.hpp"
#include "engine/SceneFields.hpp"
#include "quest/QuestStartData.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"

namespace App
{

struct DramaResult;
struct WorldLayerResultData;

// Plays a quest, part by part, and returns to where its player came from. QuestManager starts it.
class QuestSequence final : public QelComponent
{
public:
    static inline bool IsReady = false; // its first part begins
    static inline bool IsFinished = false;
    static inline bool CameraEnable = false; // it has the screen for itself

    // What may come after a part. A quest that is made up otherwise ends there, and isn't won.
    static bool CanFollow(MstQuestElementTypeEnum played, MstQuestElementTypeEnum next);

private:
    using ElementType = MstQuestElementTypeEnum;

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_noAnswerTitle, _noAnswerMessage));
        fields.BindOptional(NAMED(_place));
    }
    void WhenCreated() override { IsReady = IsFinished = false; }
    void WhenStarted() override { Run(Play()); }
    void WhenDestroyed() override { IsReady = IsFinished = false; }

    Routine Play();
    void Begin();
    Reply<bool> Enter(); // whether there is something to play
    Reply<bool> PlayElement(); // whether the quest goes on
    Reply<bool> PlayDrama();
    Reply<bool> PlayDungeon();
    Reply<bool> PlayBattle();
    Reply<bool> PlayTreasure();
    Reply<bool> PlayEnding();
    WorldLayerResultData MakeEnding() const;
    Routine ShowNewKeywords(Ref<DramaResult> result);

    void KeepRewards(const List<Ref<ItemModel>>& items);
    List<int64_t> GetPartyCharaIds() const;
    void HintAtWeapons() const;
    SceneDefine::StaticScene GetReturnScene(bool isCleared) const;
    Routine Return(bool isCleared);

    Handle<SceneObject> _place; // what a talk is photographed before
    std::string _noAnswerTitle, _noAnswerMessage; // before an ending
    Ref<QuestStartData> _start;
    Ref<const MstQuestRecord> _quest;
    Ref<const MstQuestElementRecord> _element; // that is played
    Ref<DungeonLotteryData> _lotteryData; // what the server has drawn for the quest's dungeon
    List<Ref<MapData>> _mapsBefore; // tell what the quest has opened
    List<Ref<ItemModel>> _rewards; // of its first time, which the map of the coast tells of
};

} // namespace App
