/*
 * Runs the timed strokes of a skill: it makes a note for each hit event, slows the game shortly
 * before the first, passes taps to the notes and closes with a clip that fits their grades.
 * Initialize creates the notes and starts the chain Start, Loop, Out, which EachFrame drives. The
 * notes count their own time and grade themselves; this class only reads their results. Slow
 * motion, fly text order and the config switch are shared with the battle, so WhenDestroyed
 * restores them even if the chain never reached its end.
 */
#include "battle/productions/strokes/BurstSlashMain.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/productions/HitStopManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BurstSlashMain)

using Result = BurstSlashNotes::Result;

void BurstSlashMain::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_prefabs, _clipPlayer));
    fields.BindOptional(NAMED(_slowScale, _duration, _great, _good, _preTime));
}

void BurstSlashMain::WhenCreated()
{
    _stateMachine.Register(State::Start, {this, &BurstSlashMain::UpdateStart});
    _stateMachine.Register(State::Loop, {this, &BurstSlashMain::UpdateLoop});
    _stateMachine.Register(State::Out, {this, &BurstSlashMain::UpdateOut});
    UIUtil::SetDisplay(_clipPlayer, false);
    BattleNews::OnConfigEnabled(false);
    const auto canvas = GetSceneObject()->GetInParents<Canvas>();
    BattleNews::OnFlyTextOrder(canvas ? canvas->Order + 1 : 0); // numbers fly above the game
}

// The skill may have been cut short.
void BurstSlashMain::WhenDestroyed()
{
    // Does nothing if the loop has already ended the slow motion, since SetSlow ignores a state
    // that is already set.
    SetSlow(false);
    BattleNews::OnFlyTextOrder(0);
    BattleNews::OnConfigEnabled(true);
}

void BurstSlashMain::Initialize(const AnimEventInfo& animEventInfo, EntityActor* target)
{
    _entityActor = target;
    // With a first hit at 2.4 seconds and _preTime 1, the slowing down begins after 1.4. A hit
    // earlier than _preTime, no target or no notes give 0, and it begins at once.
    _waitTime = target ? std::max(0.0f, CreateNotes(animEventInfo, *target) - _preTime) : 0;
    _stateMachine.Next(State::Start);
}

float BurstSlashMain::CreateNotes(const AnimEventInfo& animEventInfo, const EntityActor& target)
{
    constexpr float Edge = 0.7f; // of the way from the middle to the screen's edge
    const auto core = BattleCore::Instance();
    const SceneObject* body = FindTransUtil::FindFirstByName(
        target.GetSceneObject(), GetBodyEffectNodeName(Master().Get<MstModelNodeCharaRecord>()));
    const auto place = body ? core->ConvertWorld2Ui(body->GetTransform()->Position()) : Vector3();
    // Without a body node or a place on the screen no notes are made. IsAllFinish then holds at
    // once, and the loop ends without waiting.
    if (!place)
        return 0;
    const Vector3 shown = core->GetInScreenPos(*place, Edge);
    float first = 0;
    for (const AnimEventInfo::EventData& event : animEventInfo.Events)
    {
        if (!std::holds_alternative<AnimEvent::HitData>(event.What))
            continue;
        const auto note = Instantiate<BurstSlashNotes>(_prefabs.BurstSlashNotes, core->CharacterUiRoot());
        note->Initialize(this, event.Time);
        note->GetTransform()->SetLocalPosition({shown.X, shown.Y, 0});
        _burstSlashNotesList.push_back(note);
        AutoDestroy(note->GetSceneObject());
        // 0 stands for "none yet", so the first hit is taken as it is and later ones only if they
        // are earlier.
        first = first == 0 ? event.Time : std::min(first, event.Time);
    }
    return first;
}

// ---- the grades

Result BurstSlashMain::GetResult(int32_t index) const
{
    return index >= 0 && size_t(index) < _burstSlashNotesList.size() ? _burstSlashNotesList[size_t(index)]->GetResult()
                                                                     : Result::None;
}

bool BurstSlashMain::IsGreat() const
{
    // One great stroke is enough: Great and Miss end with "Out_Great", Good and Miss with "Out",
    // and two misses with "Out_Miss".
    return std::ranges::any_of(
        _burstSlashNotesList, [](const auto& note) { return note->GetResult() == Result::Great; });
}

bool BurstSlashMain::IsMiss() const
{
    // True for an empty list as well, so a skill without notes ends as a miss. A note that was
    // forced to finish keeps None and does not count as one.
    return std::ranges::all_of(
        _burstSlashNotesList, [](const auto& note) { return note->GetResult() == Result::Miss; });
}

// A great foe of the week fights on below its last hit point.
bool BurstSlashMain::IsAllFinish() const
{
    const auto system = NormalBattleSystem::Instance();
    if (system && system->IsBattleFinished())
        return true;
    // A target that is gone ends the strokes, and so does a dead one, unless it is that boss; then
    // the notes run to their own end.
    if (IsNullOrDead(_entityActor)
        && !(_entityActor && BattleWorld::Current()->IsSeasonChallengeBoss(_entityActor->Status.get())))
        return true;
    return std::ranges::all_of(_burstSlashNotesList, [](const auto& note) { return note->IsFinish(); });
}

bool BurstSlashMain::IsFinish() const
{
    const auto system = NormalBattleSystem::Instance();
    return (system && system->IsBattleFinished()) || _stateMachine.IsState(State::Finish);
}

void BurstSlashMain::OnPointerDown(PointerEvent&)
{
    // A tap goes to one note at most. If the first open one is not shown yet, the tap is lost and
    // not handed on to a later one.
    const auto open = std::ranges::find_if(_burstSlashNotesList, [](const auto& note) { return !note->IsAction(); });
    if (open != _burstSlashNotesList.end())
        (*open)->Action();
}

// ---- its course

void BurstSlashMain::SetSlow(bool isSlow)
{
    // Only a change goes through, so hit stop and time scale are switched once on the way in and
    // once on the way out, however often this is called.
    if (std::exchange(_isSlow, isSlow) == isSlow)
        return;
    if (const auto hitStop = HitStopManager::Instance())
        hitStop->SetPause(isSlow);
    if (const auto system = NormalBattleSystem::Instance())
        system->TimeScale.SetScene(isSlow ? std::optional(_slowScale) : std::nullopt);
}

Routine BurstSlashMain::UpdateStart()
{
    if (_waitTime > 0)
        co_yield Seconds(_waitTime);
    SetSlow(true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Burstslash_Start_01);
    UIUtil::SetDisplay(_clipPlayer, true);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "In");
    _stateMachine.Next(State::Loop);
}

Routine BurstSlashMain::UpdateLoop()
{
    UIUtil::Restart(_clipPlayer, "Loop");
    while (!IsAllFinish())
        co_yield Frame();
    // The loop may have ended through the battle or the target's death, with rings still open.
    // Notes that are already finished ignore this.
    for (const auto& note : _burstSlashNotesList)
        note->SetForceFinish();
    SetSlow(false);
    _stateMachine.Next(State::Out);
}

Routine BurstSlashMain::UpdateOut()
{
    constexpr float Impact = 2.0f / 15;
    const bool isMiss = IsMiss();
    const std::string clip = IsGreat() ? "Out_Great" : isMiss ? "Out_Miss" : "Out";
    UIUtil::Restart(_clipPlayer, clip);
    if (!isMiss)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Burstslash_End_01);
    co_yield Seconds(Impact);
    if (CharacterActor* active = NormalBattleSystem::ActiveCharacter(); active && !isMiss)
        active->ShakeCamera(0.2f, 5);
    co_yield UIUtil::WaitForNormalizedTime(_clipPlayer, clip);
    UIUtil::SetDisplay(_clipPlayer, false);
    _stateMachine.Next(State::Finish);
}

} // namespace App
