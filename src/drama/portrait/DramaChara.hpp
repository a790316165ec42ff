#pragma once
#include "drama/portrait/DramaCharaAnimation.hpp"
#include "drama/portrait/DramaDepthOfField.hpp"
#include "records/master/drama_stage.hpp"

namespace App
{

// The people on the stage, one at each place.
class DramaChara final : public DramaPart
{
public:
    using LayerType = DramaPosition::LayerType;
    using LayerPositionType = DramaPosition::LayerPositionType;
    using OptionType = DramaCommandChara::ControlOptionType;
    using AdditionalEffectFlag = DramaCommandChara::AdditionalEffectFlag;

    // One of them. Below the place stands an object that slides and falls, and below that the person, who shakes, jumps
    // and floats.
    class CharaHandler final : public Tracked
    {
    public:
        CharaHandler(const DramaCommandChara& command, SceneObject* place, const Ref<const Template>& body);
        ~CharaHandler() override;

        void Setup(int64_t faceId, Handle<DramaDepthOfField::IDofBlurObservable> dofBlurObservable);
        bool IsSameBody(int64_t bodyId) const { return _bodyId == bodyId; }
        bool IsKneeUp() const { return _bodyType == MstDramaCharaBodyTypeEnum::KneeUp; }

        Routine ControlVisibility(bool isVisible, bool useFade, OptionType option, float duration);
        Routine ControlEffect(OptionType option, float duration);
        Routine ControlAdditionalEffect(AdditionalEffectFlag flags, bool forceSkip);
        Routine ChangeFace(int64_t faceId, bool useFade);
        void SetBlurRate(float rate);

    private:
        enum class SlidePositionType
        {
            Center,
            Left,
            Right
        };

        Routine Appear(bool useFade, OptionType option, float duration);
        Routine Leave(bool useFade, OptionType option, float duration);
        Routine Slide(SlidePositionType from, SlidePositionType to, float duration);
        Routine FallDown(float duration);
        Routine Shake(Vector3 direction, float duration);
        Routine Jump(float duration);
        void StartFloating();
        Routine StopFloating(bool forceSkip);
        void Float(float value);

        void Rest(); // where the place is
        void AddFace(int64_t faceId);
        static void Kill(Handle<Tween>& tween);
        static Routine WaitFor(Handle<Tween> tween);

        const int64_t _bodyId;
        const MstDramaCharaBodyTypeEnum _bodyType;
        const Handle<SceneObject> _moveAnimTransform, _bodyObj;
        const Handle<DramaCharaAnimation> _animation;
        Handle<Tween> _moveTransformAnim; // slides and falls
        Handle<Tween> _charaEffectAnim; // shakes, jumps and floats
        AdditionalEffectFlag _lastFlags{};
        float _floatEffectValue = 0; // how much of a wave is behind it
        Handle<DramaDepthOfField::IDofBlurObservable> _dofBlurObservable;
    };

    DramaPrefabResource Resource{DramaResourceType::Chara};

    void SetDramaChara(const Ref<const DramaCommandChara>& command); // hidden, unless the same person stands there
    Handle<CharaHandler> GetCharacter(LayerType layer, LayerPositionType position) const;
    void ClearChara(LayerType layer, LayerPositionType position) { _charas.erase({layer, position}); }

    Routine SetVisibilityKneeUps(bool isActive); // all but the heads
    Routine ForceHide(bool immediately) override;
    void Clean() override { _charas.clear(); }

private:
    std::map<std::pair<LayerType, LayerPositionType>, std::unique_ptr<CharaHandler>> _charas;
};

} // namespace App
