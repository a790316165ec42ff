/*
 * Plays the opening of a fight and turns the marks in its sequence into events of the battle.
 * Initialize hands overlay and camera to BattleCore, WaitForAnimation lasts until playing stops
 * and then hides the scene, and EndAnimation lets the camera go. Meanwhile the director's marks
 * arrive through the handler added in WhenCreated: Finish ends the scene, while the others go to
 * OnNotify, which brings in enemies and party and has NormalBattleSystem show the order of turns.
 */
#include "battle/flow/OpeningCutScene.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "records/audio/cues.hpp"

namespace App
{

HOVRA_COMPONENT(OpeningCutScene)

void OpeningCutScene::Bind(SceneFields& fields)
{
    BattleCutScene::Bind(fields);
    fields.BindOptional(NAMED(_cameraAnimation));
}

void OpeningCutScene::WhenCreated()
{
    if (_director)
        _director->OnMark.Add({this, [this](const SequenceMark& mark)
            {
                if (Mark(mark.Tag) == Mark::Finish)
                    SetFinish();
                else
                    OnNotify(Mark(mark.Tag));
            }});
}

void OpeningCutScene::Initialize()
{
    BattleCore::Instance()->LayOver(_uiRoot);
    // Hung under the camera rig, it isn't switched off along with this object, so Hide can clear
    // the scene away while the camera stays until EndAnimation.
    if (_cameraAnimation)
    {
        _cameraAnimation->SetParent(BattleCore::Instance()->CameraRigRoot());
        _cameraAnimation->Name = "EncountCamera";
    }
}

Routine OpeningCutScene::WaitForAnimation()
{
    if (!_director)
        co_return;
    while (IsPlaying())
        co_yield Frame();
    Hide();
}

void OpeningCutScene::Hide()
{
    SetSceneObjectActive(_uiRoot, false);
    GetSceneObject()->SetActive(false);
}

Routine OpeningCutScene::EndAnimation()
{
    constexpr float GlideSeconds = 0.4f; // to the next camera
    // Off before the wait, so the glide falls within these 0.4 seconds and the caller goes on
    // after it.
    SetSceneObjectActive(_cameraAnimation, false);
    co_yield Seconds(GlideSeconds);
}

namespace
{

// One of the party, and how they like it.
void SpeakOfTheStart()
{
    using enum BattleConstants::EncountType;
    using Cue = VoiceMap::BundleStyleCue;
    const auto world = BattleCore::Instance();
    const auto players = world->GetAllEntityByGroup(ActorGroup::Player);
    if (players.empty())
        return;
    const auto* speaker =
        static_cast<const PlayerEntityStatus*>(players[size_t(LotteryUtil::NextInt(int32_t(players.size())))]);
    // The speaker is drawn before this check, so an unseen fight draws from LotteryUtil as often
    // as a seen one.
    if (!world->IsSeen())
        return;
    const int64_t special = world->Setting->SpecialFirstAttackStyleId;
    switch (world->Setting->EncountType)
    {
    case Normal: AudioManager::PlayVoice(speaker->GetStyleId(), Cue::BattleStart); return;
    case PreemptiveAttack:
        // A style set here speaks in place of the drawn member; 0 means there is none.
        if (special != 0)
            AudioManager::PlayVoice(special, Cue::BattleStart_Special01);
        else
            AudioManager::PlayVoice(speaker->GetStyleId(), Cue::BattleStart_Good);
        return;
    case BackAttack:
    case SurroundingsAttack: AudioManager::PlayVoice(speaker->GetStyleId(), Cue::BattleStart_Bad); return;
    default: return;
    }
}

} // namespace

void OpeningCutScene::OnNotify(Mark mark)
{
    const auto system = NormalBattleSystem::Instance();
    if (!system)
        return; // looked at without a fight
    switch (mark)
    {
    case Mark::Enemies:
        for (CharacterActor* figure : BattleCore::Instance()->Characters())
            if (auto* enemy = dynamic_cast<EnemyActor*>(figure))
                enemy->StartSpawnEffect(0);
        system->SortOrder();
        system->UpdateActiveOrder();
        return;
    case Mark::Party:
        for (CharacterActor* figure : BattleCore::Instance()->Characters())
            if (figure->Group == ActorGroup::Player)
                figure->InvokeIn();
        SpeakOfTheStart();
        return;
    case Mark::Order:
        system->CreateActiveOrderList();
        system->UpdateActiveOrder();
        return;
    default: return;
    }
}

} // namespace App
