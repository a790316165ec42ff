/*
 * Runs an overdrive from loading its scene to the moment of the blow. Initialize stops the battle
 * clock, loads and instantiates the scene, and lets Open take over camera, time scale and scene
 * mode. It then follows the sequence's marks, and Close returns what Open took. _isOpen records
 * whether there is anything to return, so Close may be called from several places. The loaded
 * scene and the character stay until Unload, because the blow and EndOverDriveDamage still come
 * after Close.
 */
#include "battle/productions/overdrive/OverDriveSystem.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(OverDriveSystem)

namespace
{

// Style 1101300 gives "Timeline/Battle/OverDrive/OD_1101300/OD_1101300". Anyone who isn't a player
// uses that same scene.
std::string GetPath(const CharacterActor& characterActor)
{
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(characterActor.Status.get());
    const std::string name = "OD_" + std::to_string(player ? player->GetStyleId() : 1101300);
    return "Timeline/Battle/OverDrive/" + name + "/" + name;
}

} // namespace

void OverDriveSystem::WhenCreated()
{
    UIUtil::SetDisplay(_buttonSkip, false);
    UIUtil::AddListener(_buttonSkip, {this, &OverDriveSystem::OnTapSkip});
}

Routine OverDriveSystem::Initialize(Handle<CharacterActor> characterActor)
{
    using State = BattleCutSceneReceiver::State;
    if (!characterActor || !AssetManager::Exists())
        co_return;
    // The scene before this one may still be loaded, and its handles are about to be overwritten.
    Unload();
    const auto core = BattleCore::Instance();
    // The battle stands still from here on, while the scene is loading too.
    core->Clock.IsStopped = true;
    _characterActor = characterActor;
    _loadStateCutinMain = AssetManager::Instance()->Load<Template>(GetPath(*characterActor));
    co_yield _loadStateCutinMain;
    if (!_loadStateCutinMain->IsError())
    {
        _objectMain = Instantiate(_loadStateCutinMain->Result(), _nullOverDriveCutScene);
        _overDriveSetting = _objectMain->GetInChildren<OverDriveSetting>();
    }
    // The character may have gone during the load. Open hasn't run yet, so Close would do nothing,
    // and the clock has to be started again here.
    if (!_overDriveSetting || !characterActor)
    {
        core->Clock.IsStopped = false;
        co_return;
    }

    Open();
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(characterActor->Status.get());
    const auto cutIn =
        player ? AudioManager::PlayVoice(player->GetStyleId(), VoiceMap::BundleStyleCue::OverDrive_CutIn) : nullptr;
    // Lasts until the first mark, when the character's own motion for the blow is handed over.
    co_yield _overDriveSetting->WaitForState(State::Ready);
    characterActor->SetOverDriveMotion(_overDriveSetting->AnimationClip());
    // The short form has no theatre, no skip button and no second line of voice.
    if (!_isShort)
        ShowTheatre(cutIn);
    // Lasts until the damage mark or the end of the sequence, which a skip brings closer.
    co_yield _overDriveSetting->WaitForState(State::CutScene);
    Close();
    characterActor->SetSkillMode(true);
    // This has to follow Close, which sets the mode to None.
    core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::Damage);
}

void OverDriveSystem::Open()
{
    const auto core = BattleCore::Instance();
    // Set before anything is taken, so that Close knows it has something to give back.
    _isOpen = true;
    if (const auto system = NormalBattleSystem::Instance())
    {
        _isShort = system->Settings.IsSkipOverDrive();
        // The sequence runs at normal speed, whatever speed the battle has; Close withdraws this
        // again.
        system->TimeScale.SetScene(1);
    }
    AudioManager::PlaySe(SeMap::BundleCue::Se_OD_CutIn_01);
    _overDriveSetting->Initialize(*_characterActor, _isShort);
    // The effects that the coming motion uses are requested while the sequence plays, ahead of the
    // blow.
    if (const auto motion = _overDriveSetting->AnimationClip(); motion && _characterActor->MotionEvents())
        for (const int64_t vfxId : _characterActor->MotionEvents()->GetEventInfo(motion).GetUseVfxIds())
            ObjectPoolManager::Instance()->LoadVfx(vfxId);
    core->SetCutSceneCameraStack(true, _overDriveSetting->Camera());
    core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::TimeLine);
}

void OverDriveSystem::ShowTheatre(Ref<IAudioStatus> cutIn)
{
    UIUtil::SetDisplay(_buttonSkip, true);
    BattleCore::Instance()->SetBackgroundEnable(false);
    _overDriveSetting->SetTheatreEnable(true);
    // Only a player has a second line. It is started here and moved on by EachFrame, so that
    // Initialize needn't wait for it.
    if (auto* player = dynamic_cast<PlayerEntityStatus*>(_characterActor->Status.get()))
        _voice.Start(PlayVoice(player, std::move(cutIn)));
}

// Whatever the scene has taken from the battle.
void OverDriveSystem::Close()
{
    // The exchange turns a second call into nothing. That matters because Initialize closes at the
    // blow and Unload closes again later.
    if (!std::exchange(_isOpen, false))
        return;
    UIUtil::SetDisplay(_buttonSkip, false);
    if (_overDriveSetting)
        _overDriveSetting->SetTheatreEnable(false);
    if (const auto system = NormalBattleSystem::Instance())
        system->TimeScale.SetScene({});
    const auto core = BattleCore::Instance();
    core->SetBackgroundEnable(true);
    core->SetCutSceneCameraStack(false, nullptr);
    core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::None);
    core->Clock.IsStopped = false;
}

Routine OverDriveSystem::EndOverDriveDamage()
{
    constexpr float After = 0.5f;
    // The motion stays on for half a second before it is released. The character may be gone by
    // then, hence the test.
    co_yield Seconds(After);
    if (_characterActor)
        _characterActor->SetOverDriveMotion(nullptr);
}

void OverDriveSystem::Unload()
{
    // The voice is cut off only when the scene is broken off. After a regular end the line may
    // finish while the battle goes on.
    if (_isOpen)
        _voice.Stop();
    Close();
    if (_characterActor)
        _characterActor->SetOverDriveMotion(nullptr);
    _characterActor = nullptr;
    // The instance goes before the template that it was made from. The exchange clears the
    // reference, so a second Unload doesn't release it twice.
    if (_objectMain)
        _objectMain->Destroy();
    if (_loadStateCutinMain)
        std::exchange(_loadStateCutinMain, nullptr)->Unload();
}

void OverDriveSystem::OnTapSkip()
{
    if (!_overDriveSetting)
        return;
    AudioManager::StopSeAll(0, false);
    // Otherwise the second line could still start after the jump, as it waits for the first one to
    // end.
    _voice.Stop();
    _overDriveSetting->OnTapSkip();
}

Routine OverDriveSystem::PlayVoice(Handle<PlayerEntityStatus> playerEntityStatus, Ref<IAudioStatus> audioStatus)
{
    constexpr int64_t Rare = 4; // stars, beyond which there is another word
    // Keeps the two lines from overlapping. If no first line was played, there is no wait.
    while (audioStatus && audioStatus->Status() == PlayStatus::Playing)
        co_yield Frame();
    if (!playerEntityStatus)
        co_return;
    const auto rarity = GetRarityRecord(Master(), playerEntityStatus->PartyUnitData()->Style);
    // Rarity 5 gets OverDrive_Rarity5, 4 and below get OverDrive.
    const bool isRare = FieldOf(rarity, &MstPlayerRarityRecord::Id) > Rare;
    AudioManager::PlayVoice(playerEntityStatus->GetStyleId(),
        isRare ? VoiceMap::BundleStyleCue::OverDrive_Rarity5 : VoiceMap::BundleStyleCue::OverDrive);
}

} // namespace App
