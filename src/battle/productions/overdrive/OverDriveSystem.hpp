#pragma once
#include "assets/LoadState.hpp"
#include "audio/IAudioStatus.hpp"
#include "battle/productions/overdrive/OverDriveSetting.hpp"
#include "engine/Coroutine.hpp"
#include "engine/Template.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class PlayerEntityStatus;

// Whoever uses an overdrive has the screen to themselves, in a scene of their own, until the blow is due. Then the
// battle comes back, and its motion strikes. One scene at a time.
class OverDriveSystem final : public QelComponent
{
public:
    Routine Initialize(Handle<CharacterActor> characterActor); // until the blow
    Routine EndOverDriveDamage();
    void Unload(); // also in the middle of it: then the battle has everything back

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullOverDriveCutScene, _buttonSkip)); }
    void WhenCreated() override;
    void EachFrame() override { _voice.Update(); }
    void WhenDisabled() override { _voice.Stop(); }

    void Open(); // the sequence begins, over the battle as it stands
    void ShowTheatre(Ref<IAudioStatus> cutIn);
    void Close();
    void OnTapSkip();
    Routine PlayVoice(Handle<PlayerEntityStatus> playerEntityStatus, Ref<IAudioStatus> audioStatus);

    Handle<SceneObject> _nullOverDriveCutScene;
    Handle<AppButton> _buttonSkip;

    Ref<LoadState<Template>> _loadStateCutinMain;
    Handle<SceneObject> _objectMain;
    Handle<OverDriveSetting> _overDriveSetting;
    Handle<CharacterActor> _characterActor;
    bool _isOpen = false, _isShort = false;
    Coroutine _voice; // the word that follows the first one
};

} // namespace App
