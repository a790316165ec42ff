/*
 * Plays the whole meal as one chain of routines: load, title, then for each cook the lines and the
 * rise of the bond, and at last the thanks. StartIn awaits PlayCook and PlayBondUp in turn, and
 * PlayCook awaits WaitEpisode, which types a line and waits for a tap. These steps share one pair
 * of flags: _tapEnable says whether taps count, _tapScreen holds one until a step clears it. Pause
 * and Resume work beside the chain, through the clock's scale.
 */
#include "camp/cooking/CampCookingEpisodeWindow.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/camp/MstCampCookingRecordExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CampCookingTitleCutin)
HOVRA_COMPONENT(CampCookingEpisodeWindow)

void CampCookingTitleCutin::SetDisplay(bool onOff) { UIUtil::SetDisplay(_root, onOff); }

void CampCookingTitleCutin::Show(const Text& title, const Text& food)
{
    SetDisplay(true);
    UIUtil::SetText(_title, title);
    UIUtil::SetText(_food, food);
}

void CampCookingTitleCutin::PlayCookingStart(std::string foodName)
{
    // Kept for WaitCookingEnd, which shows it in the other label: at the start the dish stands in
    // _food, at the end in _title.
    _foodName = std::move(foodName);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Cooking_Start);
    Show(Message::Get(MstMessageTypeEnum::TodaysFood), Text(_foodName));
    UIUtil::Restart(_anim, "Default");
}

Routine CampCookingTitleCutin::WaitCookingEnd()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Cooking_End);
    Show(Text(_foodName), Message::Get(MstMessageTypeEnum::ThankYouForTheMeal));
    co_yield UIUtil::WaitForPlayAnimation(_anim, "In");
}

// ---- the meal

void CampCookingEpisodeWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_pageFeed, _window, _objCookingName, _episodeText, _charaName, _cookingName, _buttonScreen,
        _cookingNameAnim, _titleCutin, _charaLayout));
}

void CampCookingEpisodeWindow::WhenCreated()
{
    // A tap is latched, not counted: several before the flag is cleared are one, and a tap that
    // comes while taps are off leaves the flag as it was.
    UIUtil::AddListener(_buttonScreen, {this, [this] { _tapScreen = _tapScreen || _tapEnable; }});
    for (SceneObject* part : {_pageFeed, _window, _objCookingName})
        UIUtil::SetDisplay(part, false);
}

// Without this, a window closed during a pause would leave the clock at 0 for everything else.
void CampCookingEpisodeWindow::WhenDestroyed() { Resume(); }

void CampCookingEpisodeWindow::Pause()
{
    // Only the first pause notes the scale. With 1.5 running, a second call would otherwise store
    // 0 over it, and Resume would bring back a standstill.
    if (!_timeScale)
        _timeScale = Clock::TimeScale();
    Clock::SetTimeScale(0);
}

void CampCookingEpisodeWindow::Resume()
{
    if (const auto scale = std::exchange(_timeScale, std::nullopt))
        Clock::SetTimeScale(*scale);
}

VoiceMap::BundleCharaCue CampCookingEpisodeWindow::GetVoiceCueId(const MstCampCookingCharaInfoRecord* charaInfo)
{
    switch (GetTasteType(charaInfo, Master()))
    {
    case MstCampCookingTasteTypeEnum::Like: return VoiceMap::BundleCharaCue::Cooking_Like;
    case MstCampCookingTasteTypeEnum::Dislike: return VoiceMap::BundleCharaCue::Cooking_Dislike;
    default: return VoiceMap::BundleCharaCue::Cooking_Normal;
    }
}

Routine CampCookingEpisodeWindow::StartIn(Setting setting)
{
    _setting = std::move(setting);
    UIUtil::SetText(_charaName, Text(""));
    UIUtil::SetText(_episodeText, Text(""));
    UIUtil::SetText(_cookingName, Text(_setting.CookingTitle));
    _charaLayout->Load(_setting.CharaDatas);
    // PlayCook looks up its offset in this table, and SetChara needs the portraits, so both are
    // awaited before the title starts.
    co_yield _offsets.Load();
    co_yield _charaLayout->WaitLoad();
    co_yield Seconds{0.2f};

    _titleCutin->PlayCookingStart(_setting.CookingTitle);
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Cooking01);
    EnableTap(true);
    co_yield WaitTapOrTime(2.7f);
    EnableTap(false);
    _titleCutin->SetDisplay(false);
    UIUtil::SetDisplay(_objCookingName, true);
    UIUtil::Restart(_cookingNameAnim, "Default");

    for (size_t index = 0; index < _setting.CharaDatas.size(); ++index)
    {
        co_yield PlayCook(index);
        co_yield PlayBondUp(index);
    }
    _charaLayout->PlayTreat();
    UIUtil::Restart(_cookingNameAnim, "Out");
    co_yield _titleCutin->WaitCookingEnd();
}

Routine CampCookingEpisodeWindow::PlayCook(size_t index)
{
    const CookingCharaData& cook = _setting.CharaDatas[index];
    _charaLayout->PlayStart(index);
    const float offset =
        cook.CharaInfoRecord ? _offsets.GetTable().GetByCharaId(cook.CharaInfoRecord->CharaId).Pos.Y : 0;
    bool isFirst = true;
    for (const auto& episode : _setting.CharaDatas[index].EpisodeRecords)
        co_yield WaitEpisode(std::exchange(isFirst, false), offset, index, episode);
    co_yield Seconds{0.5f};
    UIUtil::SetDisplay(_window, false);
    _charaLayout->GetCookingChara(index).HideEmotion();
}

Routine CampCookingEpisodeWindow::PlayBondUp(size_t index)
{
    _charaLayout->StartBondUp(index);
    EnableTap(true);
    while (_charaLayout->IsPlayingBondUp(index) && !_tapScreen)
        co_yield Frame{};
    // The loop ends by a finished gauge or by a tap, and just the tap needs the skip; EndBondUp
    // follows in both cases.
    if (_tapScreen)
        _charaLayout->SkipBondUp(index);
    _charaLayout->EndBondUp(index);
    co_yield WaitTapOrTime(1);
}

// ---- a line

Routine CampCookingEpisodeWindow::WaitEpisode(
    bool isFirst, float offsetY, size_t index, Ref<const MstCampCookingEpisodeRecord> episode)
{
    CampCookingChara& chara = _charaLayout->GetCookingChara(index);
    const auto& charaInfo = _setting.CharaDatas[index].CharaInfoRecord;
    if (!episode || !charaInfo)
        co_return;
    co_yield chara.SetChara({.CharaId = charaInfo->CharaId,
        .FaceId = episode->FaceId,
        .Duration = 0.1f,
        .OffsetY = offsetY,
        .VoiceCueId = GetVoiceCueId(charaInfo),
        .EmotionType = episode->EmotionType});
    // A line without text still changes face and mark, but there is nothing to type and no tap to
    // wait for.
    if (episode->Text.empty())
        co_return;
    if (isFirst)
    {
        co_yield Seconds{0.2f};
        // For the second cook the label still holds the last line of the first, which would flash
        // up with the window.
        UIUtil::SetText(_episodeText, Text(""));
        UIUtil::SetDisplay(_window, true);
    }
    UIUtil::SetText(_charaName, Text(chara.CharaName));
    if (isFirst)
        co_yield Seconds{0.5f};
    co_yield TypeText(StringDefine::ReplaceHeroName(episode->Text, Hub<Belongings>()->GetHeroNameInStory()));
    co_yield WaitPageFeed();
}

Routine CampCookingEpisodeWindow::TypeText(std::string text)
{
    constexpr float SecondsPerSign = 0.05f;
    EnableTap(true);
    for (size_t end = 0; end < text.size() && !_tapScreen;)
    {
        // Moves past one whole UTF-8 sign: bytes of the form 10xxxxxx continue the one before. For
        // the bytes C3 A9 21, end goes from 0 to 2, then to 3.
        do
            ++end;
        while (end < text.size() && (text[end] & 0xC0) == 0x80); // never half a sign
        UIUtil::SetText(_episodeText, Text(text.substr(0, end)));
        co_yield Seconds{SecondsPerSign};
    }
    UIUtil::SetText(_episodeText, Text(text));
    // Drops the tap that cut the typing short, so that it does not turn the page as well.
    EnableTap(false);
    co_yield Seconds{0.3f};
}

Routine CampCookingEpisodeWindow::WaitPageFeed()
{
    EnableTap(true);
    UIUtil::SetDisplay(_pageFeed, true);
    while (!_tapScreen)
        co_yield Frame{};
    EnableTap(false);
    UIUtil::SetDisplay(_pageFeed, false);
}

void CampCookingEpisodeWindow::EnableTap(bool onOff)
{
    // Both directions forget a waiting tap, so a step that begins with this call reacts to new
    // taps alone.
    _tapEnable = onOff;
    _tapScreen = false;
}

Routine CampCookingEpisodeWindow::WaitTapOrTime(float duration)
{
    // A tap already latched ends this without a single frame. Taps must have been turned on by the
    // caller, and stay on afterwards.
    for (float left = duration; left > 0 && !_tapScreen; left -= Clock::DeltaTime())
        co_yield Frame{};
    _tapScreen = false;
}

} // namespace App
