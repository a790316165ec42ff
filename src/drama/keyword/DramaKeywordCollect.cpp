/*
 * Plays the scene in which a new word is written into the book, from the first clip to the tap
 * that dismisses it. StartUiControl runs the steps in order: fill in the texts, write the word,
 * bring in the explanation, wait, and play the way out. One flag, _isTap, serves two waits, first
 * to shorten the writing and later to leave, so it is cleared before each of them.
 */
#include "drama/keyword/DramaKeywordCollect.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "drama/keyword/KeywordPage.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/keyword.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeywordCollect)

namespace
{

using Cue = SeMap::BundleCue;

constexpr float WritingTime = 1.1f, ReflectTime = 1.5f; // seconds into the clips "In" and "Out"

} // namespace

void DramaKeywordCollect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_keywordObjects, _keywordRubyTexts, _bookImages, _keywordInfoText, _nullInfoText,
        _keywordAnimation, _infoTextAnimation));
}

Routine DramaKeywordCollect::StartUiControl(Ref<const MstKeywordRecord> keyword, int32_t level)
{
    const Kind kind = keyword->KeywordType == MstKeywordTypeEnum::Destiny ? Kind::Destiny : Kind::BondOrNormal;
    AudioManager::PlayDucking();
    Setup(*keyword, level);
    co_yield InCollectAnim(kind);
    co_yield InInfoAnim();
    DramaSystem::Instance()->SetKeywordCollect(false);
    // Without this, the tap that hurried the writing along would also dismiss the word before its
    // explanation could be read.
    _isTap = false;
    while (!_isTap)
        co_yield Frame{};
    co_yield OutCollectAnim(kind);
    UIUtil::SetDisplay(this, false);
    AudioManager::StopDucking();
}

void DramaKeywordCollect::Setup(const MstKeywordRecord& keyword, int32_t level)
{
    const auto element = GetElementRecord(&keyword, level, Master());
    KeywordPage::ShowBook(_bookImages);
    KeywordPage::Write(_keywordRubyTexts, GetWord(element, true, false, false));
    UIUtil::SetText(_keywordInfoText, Text(FieldOf(element, &MstKeywordElementRecord::Text)));
    UIUtil::SetDisplay(_nullInfoText, false);
}

Routine DramaKeywordCollect::InCollectAnim(Kind kind)
{
    // The enum value is the index: object 0 belongs to Destiny and object 1 to BondOrNormal, so
    // the bound order must match.
    for (size_t i = 0; i < _keywordObjects.size(); ++i)
        UIUtil::SetDisplay(_keywordObjects[i], i == size_t(kind));
    UIUtil::SetDisplay(this, true);
    AudioManager::PlaySe(kind == Kind::Destiny ? Cue::Se_VarnelKeyword_Get_In_01 : Cue::Se_VarnelKeyword_Get_In_02);
    UIUtil::Restart(_keywordAnimation, "In");
    co_yield Seconds{WritingTime};
    DramaSystem::Instance()->SetKeywordCollect(true); // a tap makes the rest faster
    _isTap = false;
    while (!_isTap && !UIUtil::IsFinishedNormalizedTime(_keywordAnimation, "In"))
        co_yield Frame{};
    // After an early tap the clip is still under way; jumping to its end puts the word in its
    // finished state before "All" takes over.
    UIUtil::SetNormalizedTime(_keywordAnimation, "In", 1);
    co_yield UIUtil::WaitForPlayAnimation(_keywordAnimation, "All");
}

Routine DramaKeywordCollect::InInfoAnim()
{
    UIUtil::SetDisplay(_nullInfoText, true);
    co_yield UIUtil::WaitForPlayAnimation(_infoTextAnimation, "In");
    UIUtil::PlaySafe(_infoTextAnimation, "Loop");
}

Routine DramaKeywordCollect::OutCollectAnim(Kind kind)
{
    const float length = UIUtil::GetAnimLength(_keywordAnimation, "Out");
    UIUtil::Restart(_keywordAnimation, "Out");
    co_yield Seconds{ReflectTime};
    AudioManager::PlaySe(
        kind == Kind::Destiny ? Cue::Se_VarnelKeyword_Get_Reflect_01 : Cue::Se_VarnelKeyword_Get_Reflect_02);
    // The sound falls 1.5 seconds into the clip, and this waits out the rest: a clip of 2 seconds
    // leaves 0.5. One of 1.2 seconds leaves nothing, and a negative wait is avoided.
    if (length > ReflectTime)
        co_yield Seconds{length - ReflectTime};
}

} // namespace App
