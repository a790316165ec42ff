/*
 * Finds the drama scenes that a player doesn't have yet but whose conditions are now met. Calc
 * builds an Unlocker, whose constructor picks and sorts the scenes, sums the bonds and counts the
 * Varnel stories by chapter; Run then tests each scene against these numbers. Nothing is written
 * back to the setting: the result only lists ids, and a scene found in a run doesn't count as
 * unlocked within it. GetVarnelNextBondStepRecord uses the same counting without a Run.
 */
#include "data/rules/drama/CalcDramaUnlock.hpp"

#include "data/rules/common/Find.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>
#include <map>
#include <set>

namespace Shared::CalcDramaUnlock
{

namespace
{

using BondStep = Ref<const MstDramaSceneConditionBondStepRecord>;

// A scene without a record has none of the statuses, so it is neither read nor unlocked.
bool HasStatus(const Setting& setting, int64_t dramaSceneId, auto... statuses)
{
    const auto* scene =
        FindFirst(setting.DramaScenes, [&](const DramaSceneData& one) { return one.DramaSceneId == dramaSceneId; });
    return scene && ((scene->CurStatus == statuses) || ...);
}

bool IsRead(const Setting& setting, int64_t dramaSceneId)
{
    return HasStatus(setting, dramaSceneId, DramaSceneData::Status::Read);
}

bool IsUnlocked(const Setting& setting, int64_t dramaSceneId)
{
    return HasStatus(setting, dramaSceneId, DramaSceneData::Status::Read, DramaSceneData::Status::Unread);
}

// What the conditions compare with, counted once for all scenes.
class Unlocker
{
public:
    // A targetChapterId below 1 takes the scenes of all chapters. The sorting decides which Varnel
    // story of a chapter comes first in Run.
    Unlocker(const MasterdataAccessor& master, const Setting& setting, int64_t targetChapterId)
        : _master(master),
          _setting(setting),
          _scenes(master.Get<MstDramaSceneRecord>().FindAll([&](const auto& scene)
              { return scene.Id > 0 && (targetChapterId < 1 || scene.ChapterId == targetChapterId); }))
    {
        std::stable_sort(_scenes.begin(), _scenes.end(), [](const auto& a, const auto& b)
            { return std::pair(a->DisplayOrder, a->Id) < std::pair(b->DisplayOrder, b->Id); });
        CountBonds();
        // Walks _scenes, so it has to come after they are chosen.
        CountVarnelScenes();
    }

    Result Run()
    {
        Result result;
        std::set<int64_t> chaptersDone; // one record-book story each
        for (const auto& scene : _scenes)
        {
            if (IsUnlocked(_setting, scene->Id) || !AreConditionsMet(*scene))
                continue;
            // A Varnel story waits while its chapter has an unread one, and of several that are
            // ready only the first is taken. The insert comes last, after the conditions are met,
            // so a scene that stays locked doesn't use up its chapter's turn.
            if (scene->SceneType == MstDramaSceneTypeEnum::Varnel
                && (_chapterToVarnelUnreads[scene->ChapterId] > 0 || !chaptersDone.insert(scene->ChapterId).second))
                continue;
            result.NewUnlockDramaSceneIds.push_back(scene->Id);
        }
        return result;
    }

    // Null for a chapter without Varnel scenes as well as for one whose next step has no row.
    BondStep NextBondStep(int64_t chapterId) const
    {
        const auto step = _chapterToNextBondSteps.find(chapterId);
        return step == _chapterToNextBondSteps.end() ? nullptr : step->second;
    }

private:
    // Main points count for the layer and for the character, sub points for the character alone:
    // 30 main and 5 sub points make 30 for the layer and 35 for the character.
    void CountBonds()
    {
        for (const auto& bond : _setting.WorldLayerBonds)
        {
            _worldLayerBondAlls[bond->WorldLayerId] += bond->MainPoint;
            _totalBonds[bond->CharaId] += bond->MainPoint;
        }
        for (const auto& bond : _setting.CharaBonds)
            _totalBonds[bond->CharaId] += bond->SubPoint;
    }

    void CountVarnelScenes()
    {
        std::map<int64_t, int64_t> reads;
        for (const auto& scene : _scenes)
        {
            if (scene->SceneType != MstDramaSceneTypeEnum::Varnel)
                continue;
            // Creates the chapter's entry even if nothing is read yet, so that the loop below
            // looks up step 1 for it.
            int64_t& read = reads[scene->ChapterId];
            if (IsRead(_setting, scene->Id))
                ++read;
            else if (IsUnlocked(_setting, scene->Id))
                ++_chapterToVarnelUnreads[scene->ChapterId];
        }
        // With two stories read, step 3 is next. A step without a row is stored as null, which
        // IsWorldLayerBondMet takes as met.
        for (const auto& [chapterId, read] : reads)
            _chapterToNextBondSteps[chapterId] = GetBondStepRecord(_master, chapterId, read + 1);
    }

    // Without a set a scene never opens here; with an empty one it opens at once.
    bool AreConditionsMet(const MstDramaSceneRecord& scene) const
    {
        if (scene.ConditionSetId <= 0)
            return false;
        // All rows have to hold; one whose condition can't be found counts as not met.
        for (const auto& row : _master.Get<MstDramaSceneConditionSetRecord>().Each(scene.ConditionSetId))
            if (const auto condition = GetConditionId(&row, _master); !condition || !IsMet(scene, *condition))
                return false;
        return true;
    }

    bool IsMet(const MstDramaSceneRecord& scene, const MstDramaSceneConditionRecord& condition) const
    {
        switch (condition.ConditionType)
        {
        case MstDramaSceneConditionTypeEnum::ReadDramaScene: return IsRead(_setting, condition.DramaSceneId);
        case MstDramaSceneConditionTypeEnum::WorldLayerBondAll: return IsWorldLayerBondMet(scene);
        case MstDramaSceneConditionTypeEnum::TotalBond: return IsTotalBondMet(condition);
        case MstDramaSceneConditionTypeEnum::KeywordLv: return IsKeywordMet(condition);
        case MstDramaSceneConditionTypeEnum::ActiveDramaEvent:
            // The event has to be in a set of this very scene; the same event in another scene's
            // set doesn't count.
            return FindFirst(_setting.DramaEventSets,
                [&](const DramaEventSet& set)
                {
                    const auto& ids = set.DramaEventIds;
                    return set.DramaSceneId == scene.Id
                        && std::find(ids.begin(), ids.end(), condition.DramaEventId) != ids.end();
                });
        case MstDramaSceneConditionTypeEnum::OpenMapPlace:
            // Without any open place neither this condition nor CloseMapPlace is met, so an empty
            // list doesn't make every place count as closed.
            return !_setting.OpenMapPlaceIds.empty() && IsPlaceOpen(condition);
        case MstDramaSceneConditionTypeEnum::CloseMapPlace:
            return !_setting.OpenMapPlaceIds.empty() && !IsPlaceOpen(condition);
        default: return false;
        }
    }

    // Compares the layer's main points with the next step of the scene's chapter, not with a
    // number in the condition.
    bool IsWorldLayerBondMet(const MstDramaSceneRecord& scene) const
    {
        const auto chapter = GetChapterId(&scene, _master);
        const auto step = _chapterToNextBondSteps.find(scene.ChapterId);
        if (!chapter || chapter->WorldLayerId <= 0 || step == _chapterToNextBondSteps.end())
            return false;
        // A missing step or one below 1 asks for no points, so a layer without any bond passes
        // too.
        if (!step->second || step->second->Bond < 1)
            return true;
        const auto points = _worldLayerBondAlls.find(chapter->WorldLayerId);
        return points != _worldLayerBondAlls.end() && points->second >= step->second->Bond;
    }

    // The player must have the character even where the condition asks for no points.
    bool IsTotalBondMet(const MstDramaSceneConditionRecord& condition) const
    {
        if (!FindFirst(_setting.Charas, [&](const CharaData& chara) { return chara.CharaId == condition.CharaId; }))
            return false;
        if (condition.Bond < 1)
            return true;
        const auto points = _totalBonds.find(condition.CharaId);
        return points != _totalBonds.end() && points->second >= condition.Bond;
    }

    // Level 0 asks that the keyword isn't known.
    bool IsKeywordMet(const MstDramaSceneConditionRecord& condition) const
    {
        const auto* keyword =
            FindFirst(_setting.Keywords, [&](const KeywordData& one) { return one.KeywordId == condition.KeywordId; });
        // An unknown keyword counts as level 0.
        const int32_t level = keyword ? keyword->Lv : 0;
        return condition.KeywordLv < 1 ? level <= 0 : level >= condition.KeywordLv;
    }

    // A condition with difficulty Invalid fits every difficulty. One for another difficulty than
    // the setting's gives false here, which CloseMapPlace takes as closed.
    bool IsPlaceOpen(const MstDramaSceneConditionRecord& condition) const
    {
        const auto& ids = _setting.OpenMapPlaceIds;
        const bool isDifficulty =
            condition.Difficulty == MstQuestDifficultyEnum::Invalid || condition.Difficulty == _setting.Difficulty;
        return isDifficulty && std::find(ids.begin(), ids.end(), condition.MapPlaceId) != ids.end();
    }

    const MasterdataAccessor& _master;
    const Setting& _setting;
    List<Ref<const MstDramaSceneRecord>> _scenes;
    std::map<int64_t, int64_t> _worldLayerBondAlls; // main points of everybody, by layer
    std::map<int64_t, int64_t> _totalBonds; // main and sub points, by character
    std::map<int64_t, BondStep> _chapterToNextBondSteps;
    std::map<int64_t, int32_t> _chapterToVarnelUnreads;
};

} // namespace

// Fills in only what the player's data holds. Event sets, open places and difficulty keep their
// defaults; AddMapPlaceIds can add the last two.
Setting CreateSetting(const UserData& user)
{
    return {.Charas = user.Charas,
        .WorldLayerBonds = user.WorldLayerBonds,
        .CharaBonds = user.CharaBonds,
        .Keywords = user.Keywords,
        .DramaScenes = user.DramaScenes};
}

Result Calc(const MasterdataAccessor& master, const Setting& setting, int64_t targetChapterId)
{
    // One absent list is enough for an empty result.
    if (setting.WorldLayerBonds.IsAbsent() || setting.CharaBonds.IsAbsent() || setting.Keywords.IsAbsent()
        || setting.DramaScenes.IsAbsent() || setting.DramaEventSets.IsAbsent() || setting.OpenMapPlaceIds.IsAbsent())
        return {};
    return Unlocker(master, setting, targetChapterId).Run();
}

BondStep GetVarnelNextBondStepRecord(const MasterdataAccessor& master, const Setting& setting, int64_t worldLayerId)
{
    const int64_t chapterId = GetChapterId(master.Get<MstDramaChapterRecord>(), worldLayerId);
    // The 0 counts the scenes of all chapters, of which one is then asked for.
    return chapterId < 1 ? nullptr : Unlocker(master, setting, 0).NextBondStep(chapterId);
}

// Appends to the ids already there, but replaces the difficulty, so the last call's difficulty
// holds for all of them. With difficulty Invalid or absent places the setting stays as it is.
void AddMapPlaceIds(
    Setting& setting, int64_t mapId, MstQuestDifficultyEnum difficulty, const List<Ref<MapPlaceData>>& places)
{
    if (difficulty == MstQuestDifficultyEnum::Invalid || places.IsAbsent())
        return;
    setting.Difficulty = difficulty;
    for (const auto& place : places)
        if (place && place->MapId == mapId && place->Difficulty == difficulty)
            setting.OpenMapPlaceIds.push_back(place->PlaceId);
}

} // namespace Shared::CalcDramaUnlock

namespace Shared
{

// 0 stands for a layer without a chapter.
int64_t GetChapterId(const MasterTable<MstDramaChapterRecord>& table, int64_t worldLayerId)
{
    const auto chapter = FindBy(table, &MstDramaChapterRecord::WorldLayerId, worldLayerId);
    return chapter ? chapter->Id : 0;
}

// The step rows of a chapter share the Id that its BondStepId names and differ by StepNo, so both
// have to match.
Ref<const MstDramaSceneConditionBondStepRecord> GetBondStepRecord(
    const MasterdataAccessor& master, int64_t chapterId, int64_t stepNo)
{
    const auto chapter = FindBy(master.Get<MstDramaChapterRecord>(), &MstDramaChapterRecord::Id, chapterId);
    if (!chapter)
        return nullptr;
    return master.Get<MstDramaSceneConditionBondStepRecord>().Find(
        [&](const auto& row) { return row.Id == chapter->BondStepId && row.StepNo == stepNo; });
}

} // namespace Shared
