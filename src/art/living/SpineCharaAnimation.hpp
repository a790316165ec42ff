#pragma once
#include "art/living/AppSkeletalWidget.hpp"
#include "records/master/drama_stage.hpp"

namespace App
{

// How a living person moves and looks, by the rows of the design data. They blink by themselves.
class SpineCharaAnimation final : public QelComponent
{
public:
    // With `resetDefault` a face goes after a while, and the usual one comes back.
    void Play(int64_t bodyAnimId, int64_t faceAnimId, bool resetDefault);
    void PlayFaceAnim(MstDramaCharaFaceTypeEnum faceType, bool resetDefault = true);
    void PlayDefaultAnimation(); // blinks once
    bool IsContainsState(std::string_view stateName) const { return _appBody && _appBody->HasAnimation(stateName); }

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    float DrawBlinkInterval() const;

    std::string _defaultFaceAnimationName = "Blink00";
    float _blinkIntervalMin = 2, _blinkIntervalMax = 5; // seconds
    Handle<AppSkeletalWidget> _appBody;
    int _bodyAnimTrack = 0, _faceAnimTrack = 1;
    MstDramaCharaFaceTypeEnum _faceType = MstDramaCharaFaceTypeEnum::Default;
    float _faceChangeTime = 1; // until the next blink, or until the usual face is back
    bool _isResetDefault = true;
    float _defaultChangeDuration = 10;
};

} // namespace App
