#pragma once
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/master/drama_names.hpp"
#include "records/protocol/quest.hpp"
#include "records/protocol/story.hpp"
#include "records/user/rules.hpp"

#include <vector>

namespace App
{

struct DramaResult;

// Which stories can be read, were read, and what reading them has opened.
class StoryProgress : public virtual HubBase
{
public:
    // What a story or a camp has unlocked.
    struct UnlockDramaResult
    {
        List<int64_t> UnlockDramaSceneIds = List<int64_t>::Empty();
        List<int64_t> BondUpCharaIds = List<int64_t>::Empty();
        List<Ref<ItemModel>> RewardModels = List<Ref<ItemModel>>::Empty();
    };

    // Reports a story that was read outside of quests. Its flags and words are taken back when the server refuses.
    AnswerTo<ProtocolReadDramaRequest> SendReadDrama(Ref<DramaResult> dramaResult, bool setSceneFlag);
    Routine SendOpenDrama(int64_t dramaSceneId); // before its time; only a server for trying things out does that
    void SetDramaResultKeyword(const DramaResult& dramaResult);
    void SetDramaResultRead(const DramaResult& dramaResult); // and which answers were chosen
    void KeepDramaResult(const DramaResult& dramaResult); // of a quest, whose report will tell the server
    // The scenes that open now, as unread; the report of the quest will tell the server.
    List<int64_t> SetDramaResultUnlockDrama(
        int64_t questId, int64_t worldLayerId, const List<Ref<CalcDramaUnlock::DramaEventSet>>& dramaEventSets = {});
    Routine NoticeDramaResultInfo(Ref<UnlockDramaResult> result); // a dialog for each character, and for experience

    List<int64_t> GetReadDramaSceneIds() const;
    Ref<const MstDramaSceneConditionBondStepRecord> GetNextBondStepRecord(int64_t worldLayerId) const;
    bool IsExistReadDrama(MstDramaSceneTypeEnum sceneType, int64_t worldLayerId) const; // 0 for any
    static bool IsExistCharaBondDrama(MstDramaSceneTypeEnum sceneType, int64_t charaId); // 0 for any

    // ---- the stories of one character; chapter 0 stands for all

    int64_t GetUnreadBondDramaSceneNum(MstQuestDifficultyEnum difficulty, int64_t chapterId, int64_t charaId) const;
    static List<Ref<const MstDramaSceneRecord>> GetKeyCharaDramaList(
        MstQuestDifficultyEnum difficulty, int64_t worldLayerId, int64_t charaId);
    bool CheckKeyCharaDramaReadComplete(MstQuestDifficultyEnum difficulty, int64_t worldLayerId, int64_t charaId) const;

    struct BondStoryNeedCharaData
    {
        int64_t OwnDramaId = 0; // can't be read
        int64_t CharaId = 0; // before this one's
        int64_t ConditionDramaId = 0; // story
        bool Readed = false; // nor does it matter any more
    };
    struct BondStoryProgressData
    {
        int32_t StepNumMax = 0, StepNo = 0; // without those that need somebody else
        std::vector<BondStoryNeedCharaData> NeedCharaDatas;
    };
    BondStoryProgressData CreateStoryProgressData(
        MstQuestDifficultyEnum difficulty, int64_t worldLayerId, int64_t charaId) const;

private:
    void SetDramaResultFlags(const DramaResult& dramaResult);
    bool IsRead(int64_t dramaSceneId) const;
    void AddOpenedAnotherCharaDrama(
        List<Ref<const MstDramaSceneRecord>>& scenes, int64_t chapterId, int64_t charaId) const;
};

} // namespace App
