#pragma once
#include "art/living/SpineCharaAnimation.hpp"
#include "art/living/SpineManager.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "audio/IAudioStatus.hpp"
#include "core/StateMachine.hpp"
#include "records/user/chara_names.hpp"

#include <optional>

namespace App
{

// All of a person in one coat, alive or as a still picture. Whoever taps them hears what they say at home, one line
// after the other; on the Quiet Shore anything that they have ever said.
class CharaInfoSpine final : public QelComponent
{
public:
    enum class Mode
    {
        Image,
        Spine
    };

    void Initialize(const Ref<PlayerStyleData>& style, SpineManager::Type type);
    void ChangeDispMode(bool isSpine);
    void PlayVoice(); // the next line, if IsCanPlayVoice
    bool IsCanPlayVoice() const { return _stateMachine.Current() > State::Load; }
    void Cancel(); // what is being loaded
    void LoadStyle(int64_t styleId);
    void SetSpineBody(int64_t imageId);

private:
    enum class State
    {
        Init,
        Load,
        Wait,
        Prepare,
        Loop,
        Reset
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override { _stateMachine.Update(); }

    struct Talk
    {
        int64_t VoiceId = 0, BodyAnimationId = 0, FaceAnimationId = 0;
    };

    void OnSpineLoaded(SpineManager::Load load);
    void CollectTalks();
    void CollectVoices();
    Routine UpdateInit();
    Routine UpdateLoad();
    Routine UpdatePrepare();
    Routine UpdateLoop();
    Routine UpdateReset();

    Handle<SceneObject> _spineCharaRoot, _wholeImageRoot;
    Handle<Image> _wholeImage;
    bool _isRecollection = false;

    StateMachine<State> _stateMachine{State::Init};
    Mode _dispMode = Mode::Spine;
    std::vector<Talk> _talks; // at home in the order in which they are said
    Ref<PlayerStyleData> _styleData;
    int _talkIndex = -1; // of the last line
    Handle<SceneObject> _spineObj;
    Handle<SpineCharaAnimation> _spineCharaAnimation; // none until it is loaded
    SpineManager::LoadInfo _loadInfo;
    SpriteManager::LoadInfo _wholeImageLoadInfo;
    SpineManager::Type _spineType = SpineManager::Type::Normal;
    MstDramaCharaFaceTypeEnum _nowFaceType = MstDramaCharaFaceTypeEnum::Default; // of that line
    bool _awaken = false;
    std::optional<int64_t> _reserveStyleId, _reserveImageId; // asked for before it was shown
    Ref<IAudioStatus> _voiceStatus;
};

} // namespace App
