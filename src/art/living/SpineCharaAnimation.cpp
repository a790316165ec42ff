/*
 * Plays body and face clips on two tracks of one skeleton, with names looked up in the master
 * rows. _faceChangeTime is one countdown for two things: with the usual face it runs to the next
 * blink, with another face to the return of the usual one. PlayFaceAnim sets it and EachFrame
 * counts it down.
 */
#include "art/living/SpineCharaAnimation.hpp"

#include "base/Random.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/Clock.hpp"
#include "records/master/model.hpp"

namespace App
{

HOVRA_COMPONENT(SpineCharaAnimation)

using FaceType = MstDramaCharaFaceTypeEnum;

namespace
{

std::string GetFaceName(FaceType type)
{
    const auto face =
        Master().Get<MstSpineFaceAnimationNameRecord>().Find([type](const auto& row) { return row.FaceType == type; });
    return FieldOf(face, &MstSpineFaceAnimationNameRecord::AnimationName);
}

} // namespace

void SpineCharaAnimation::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_appBody));
    fields.BindOptional(NAMED(_blinkIntervalMin, _blinkIntervalMax));
}

void SpineCharaAnimation::EachFrame()
{
    if (!_appBody)
        return;
    // A face set without resetDefault never gets past this test, so it stays, and there is no
    // blinking, until another is played.
    if (_faceChangeTime > 0 || (_faceType != FaceType::Default && !_isResetDefault))
    {
        _faceChangeTime -= Clock::DeltaTime();
        return;
    }
    if (_faceType != FaceType::Default)
    {
        PlayFaceAnim(FaceType::Default);
        return;
    }
    PlayDefaultAnimation();
    _faceChangeTime = DrawBlinkInterval();
}

float SpineCharaAnimation::DrawBlinkInterval() const
{
    // One generator serves all instances, so they draw in turn from one series.
    static Random random(1);
    return float(random.Between(_blinkIntervalMin, _blinkIntervalMax));
}

void SpineCharaAnimation::Play(int64_t bodyAnimId, int64_t faceAnimId, bool resetDefault)
{
    const auto& master = Master();
    const auto body = master.Get<MstSpineBodyAnimationNameRecord>().Get(bodyAnimId);
    // Without a row for the body the face is left alone too.
    if (!_appBody || !body)
        return;
    if (IsContainsState(body->AnimationName))
        _appBody->SetAnimation(_bodyAnimTrack, body->AnimationName, 0.2f);
    const auto face = master.Get<MstSpineFaceAnimationNameRecord>().Get(faceAnimId);
    PlayFaceAnim(face ? face->FaceType : FaceType::Default, resetDefault);
}

void SpineCharaAnimation::PlayFaceAnim(FaceType faceType, bool resetDefault)
{
    _isResetDefault = resetDefault;
    const std::string wanted = GetFaceName(faceType), usual = GetFaceName(FaceType::Default);
    if (wanted.empty() || usual.empty())
        return;
    if (const bool isThere = IsContainsState(wanted); isThere || IsContainsState(usual))
    {
        _appBody->SetAnimation(_faceAnimTrack, isThere ? wanted : usual);
        // Records what really plays: if the wanted clip is missing, the usual face runs and the
        // timer gets a blink interval instead of 10 seconds.
        _faceType = isThere ? faceType : FaceType::Default;
    }
    _faceChangeTime = _faceType == FaceType::Default ? DrawBlinkInterval() : _defaultChangeDuration;
}

void SpineCharaAnimation::PlayDefaultAnimation()
{
    const std::string usual = GetFaceName(FaceType::Default);
    if (!IsContainsState(_defaultFaceAnimationName) || !IsContainsState(usual))
        return;
    _appBody->SetAnimation(_faceAnimTrack, _defaultFaceAnimationName);
    // Queued behind the blink, so the usual face follows it.
    _appBody->AddAnimation(_faceAnimTrack, usual);
}

} // namespace App
