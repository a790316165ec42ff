/*
 * Runs the button that switches a town between two maps of the same layer. Initialize looks up the
 * other map and keeps its record, whether it is open and whether it is new. SetIcon and the tap
 * handler work from those fields, so they do nothing until Initialize has found a map. A tap hands
 * an open map to OnTap, and for a locked one it tells the condition.
 */
#include "map/ModeChangeButton.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/map/StoryMaps.hpp"
#include "map/widgets/DungeonSelectMapOpenPlace.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ModeChangeButton)

namespace
{

using enum MstQuestDifficultyEnum;

std::string GetCaption(MstQuestDifficultyEnum nextDifficulty)
{
    using enum MstMessageTypeEnum;
    switch (nextDifficulty)
    {
    case Challenge: return Message::Get(ModeChangeInfo, {Message::Get(DifficultyChallenge)});
    case Extreme: return Message::Get(ModeChangeInfo, {Message::Get(DifficultyExtreme)});
    default: return Message::Get(ReturnMode);
    }
}

// Splits the difficulties into two groups that share pictures: a button leading back to Origin
// uses the challenge ones, just as one leading to Challenge does.
bool IsOfChallenge(MstQuestDifficultyEnum difficulty) { return difficulty == Origin || difficulty == Challenge; }

} // namespace

void ModeChangeButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_modeText, _button, _newMarkBadge, _lockIcon, _nullChallengeOn, _nullChallengeOff, _nullExtremeOn,
        _nullExtremeOff, _nullEffect, _openEffectMapPrefab));
}

// The listener is added here and not in Initialize, so that setting the button up for another map
// doesn't add a second one.
void ModeChangeButton::WhenCreated() { UIUtil::AddListener(_button, {this, &ModeChangeButton::OnTapImpl}); }

void ModeChangeButton::Initialize(int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    const MasterdataAccessor& master = Master();
    const auto map = GetMapRecordByMapId(master.Get<MstMapRecord>(), mapId, difficulty);
    if (!map)
        return;
    _nextMapRecord = GetSameLayerNextDifficultyMap(map, master);
    SetSceneObjectActive(this, _nextMapRecord != nullptr);
    if (!_nextMapRecord)
        return;

    _modeText->Text = GetCaption(_nextMapRecord->QuestDifficultyType);
    _isNew = IsHarder(_nextMapRecord->QuestDifficultyType) // the way back may have the same id
        && (std::ranges::count(AppPrefs::GetNewMarkHardMap(), _nextMapRecord->Id) > 0
            || MapMarks::IsPlayReserveHardcorePlaceEffect(_nextMapRecord->Id));
    _isOpen = Hub<StoryMaps>()->IsOpenMap(_nextMapRecord->Id, _nextMapRecord->QuestDifficultyType);
    UIUtil::SetButtonSeType(_button, _isOpen ? SeMap::SystemType::Fix : SeMap::SystemType::Lock);
    SetIcon(_isOpen);
}

// Changes the pictures only. What a tap does follows _isOpen, so a caller that passes something
// else changes the look and not the behaviour.
void ModeChangeButton::SetIcon(bool open)
{
    if (!_nextMapRecord)
        return;
    const bool isChallenge = IsOfChallenge(_nextMapRecord->QuestDifficultyType);
    // One of these four is shown at a time: with Challenge next and open false, it is
    // _nullChallengeOff.
    SetSceneObjectActive(_nullChallengeOn, isChallenge && open);
    SetSceneObjectActive(_nullChallengeOff, isChallenge && !open);
    SetSceneObjectActive(_nullExtremeOn, !isChallenge && open);
    SetSceneObjectActive(_nullExtremeOff, !isChallenge && !open);
    SetSceneObjectActive(_lockIcon, !open);
    SetSceneObjectActive(_newMarkBadge, open && _isNew);
}

// Not a coroutine itself: the sound starts at the call, while the effect belongs to the returned
// Routine.
Routine ModeChangeButton::PlayOpenEffect()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Quest_New_02);
    return DungeonSelectMapOpenPlace::PlayOnce(_openEffectMapPrefab, _nullEffect);
}

void ModeChangeButton::OnTapImpl()
{
    if (!_nextMapRecord)
        return;
    // The exchange lets only the first tap in here, so later taps don't touch the stored marks
    // again.
    if (std::exchange(_isNew, false))
    {
        SetSceneObjectActive(_newMarkBadge, false);
        AppPrefs::DeleteNewMarkHardMap(_nextMapRecord->Id);
    }
    if (_isOpen)
        OnTap(_nextMapRecord);
    else
        TellCondition();
}

void ModeChangeButton::TellCondition() const
{
    using enum MstMessageTypeEnum;
    const auto layer = GetWorldLayerRecord(Master(), _nextMapRecord->Id);
    const Text name = FieldOf(layer, &MstWorldLayerRecord::LayerName);
    if (_nextMapRecord->QuestDifficultyType == Extreme)
        SimpleInformation::Tell(Message::Get(MsgOpenMapConditionInfo, {name, Message::Get(DifficultyAnother)}));
    else if (_nextMapRecord->QuestDifficultyType == Challenge)
        SimpleInformation::Tell(Message::Get(MsgUnlockConditionWorldLayer, {name}));
}

} // namespace App
