/*
 * Plays the change of a Destiny word from its earlier form to the one it has on route A or B. Show
 * picks the object for the route, has Setup fill in both words, and then goes through the change,
 * the explanation and the way out. WaitForTap stands between these steps, and OnTap ends its wait
 * through _isTap. For any other type or route Show returns before it touches sound or display.
 */
#include "drama/keyword/DramaKeywordUpgrade.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "drama/keyword/KeywordPage.hpp"
#include "drama/player/DramaManager.hpp"
#include "records/master/keyword.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeywordUpgrade)

void DramaKeywordUpgrade::KeywordObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Root, BeforeRubyKeywords, AfterRubyKeywords, KeywordDescription, BookImages, UpgradeAnimation));
}

Routine DramaKeywordUpgrade::Show(int64_t keywordId, int32_t beforeLevel, int32_t afterLevel)
{
    constexpr float ChangeTime = 1.1f, ReflectTime = 1.5f; // seconds into the clips "Default" and "Out"
    const auto keyword = Master().Get<MstKeywordRecord>().Get(keywordId);
    if (!keyword || keyword->KeywordType != MstKeywordTypeEnum::Destiny
        || (keyword->RouteType != MstDestinyRouteTypeFlags::A && keyword->RouteType != MstDestinyRouteTypeFlags::B))
        co_return;
    // The comparison serves as the index: false gives object 0 for route A, true gives object 1
    // for route B. The check above has ruled out other routes.
    const KeywordObject& shown = _keywordObjects[keyword->RouteType == MstDestinyRouteTypeFlags::B];
    AudioManager::PlayDucking();
    Setup(shown, *keyword, beforeLevel, afterLevel);

    AudioManager::PlaySe(SeMap::BundleCue::Se_VarnelKeyword_Change_In_01);
    UIUtil::Restart(shown.UpgradeAnimation, "Default");
    co_yield Seconds{ChangeTime};
    // WaitForTap clears _isTap on entry, so taps made during the first 1.1 seconds do not count.
    // After that a tap or the clip's end moves on.
    co_yield WaitForTap(shown.UpgradeAnimation, "Default");
    UIUtil::PlaySafe(shown.UpgradeAnimation, "Loop");
    UIUtil::SetDisplay(_infoRoot, true);
    UIUtil::Restart(_infoAnimation, "Default");
    UIUtil::PlaySafeQueued(_infoAnimation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    co_yield Seconds{UIUtil::GetAnimLength(_infoAnimation, "Default")};
    co_yield WaitForTap({}, "");

    // Both "Out" clips start together, so the longer one sets the time: with 1.2 and 2 seconds,
    // the sound comes at 1.5 and another 0.5 is waited before hiding.
    const float length =
        std::max(UIUtil::GetAnimLength(shown.UpgradeAnimation, "Out"), UIUtil::GetAnimLength(_infoAnimation, "Out"));
    UIUtil::Restart(shown.UpgradeAnimation, "Out");
    UIUtil::Restart(_infoAnimation, "Out");
    co_yield Seconds{ReflectTime};
    AudioManager::PlaySe(SeMap::BundleCue::Se_VarnelKeyword_Get_Reflect_02);
    if (length > ReflectTime)
        co_yield Seconds{length - ReflectTime};
    AudioManager::StopDucking();
    UIUtil::SetDisplay(this, false);
}

void DramaKeywordUpgrade::Setup(
    const KeywordObject& shown, const MstKeywordRecord& keyword, int32_t beforeLevel, int32_t afterLevel)
{
    const auto after = GetElementRecord(&keyword, afterLevel, Master());
    KeywordPage::ShowBook(shown.BookImages);
    KeywordPage::Write(shown.BeforeRubyKeywords, DramaManager::GetKeywordWord(keyword.Id, beforeLevel, true));
    KeywordPage::Write(shown.AfterRubyKeywords, GetWord(after, true, false, false));
    UIUtil::SetText(shown.KeywordDescription, Text(FieldOf(after, &MstKeywordElementRecord::Text)));
    // Objects are told apart by address, so shown must refer to an element of _keywordObjects; a
    // copy would match neither and both would be hidden.
    for (const KeywordObject& object : _keywordObjects)
        UIUtil::SetDisplay(object.Root, &object == &shown);
    UIUtil::SetDisplay(_infoRoot, false);
    UIUtil::SetDisplay(this, true);
}

Routine DramaKeywordUpgrade::WaitForTap(Handle<ClipPlayer> player, std::string clip)
{
    _isTap = false;
    while (!_isTap && (clip.empty() || !UIUtil::IsFinishedNormalizedTime(player, clip)))
        co_yield Frame{};
}

} // namespace App
