/*
 * Lists the tunes that may be shown now and plays them, with pause, seeking, and repeat of one
 * tune or of the whole list. Taps end in Play, which replaces _lastAudioStatus and redraws buttons
 * and rows. Each frame UpdateProgress reads that status, moves the slider and, in list mode,
 * starts the next tune. _currentIndex and _lastAudioStatus together say what is chosen and whether
 * it has been started, so a tune can be named on screen while nothing plays.
 */
#include "home/music/MusicRoomSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/Sorted.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Platform.hpp"
#include "home/music/MusicTime.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/web.hpp"

namespace App
{

HOVRA_COMPONENT(MusicRoomListItem)
HOVRA_COMPONENT(MusicRoomSequence)

namespace
{

// 5 becomes "05"; 123 stays as it is.
std::string TwoDigits(int64_t number)
{
    const std::string text = std::to_string(number);
    return text.size() < 2 ? "0" + text : text;
}

} // namespace

void MusicRoomListItem::Initialize(const MstAudioBgmRecord& tune, bool isPlaying, const Callback<void()>& onClick)
{
    _name->Text = tune.DisplayName;
    _composer->Text = tune.ComposerName;
    UIUtil::SetDisplay(_playingIcon, isPlaying);
    _button->RemoveAllListeners(); // the row may have been another one's
    UIUtil::AddListener(_button, onClick);
}

void MusicRoomSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_grid, _backButton, _playButton, _nextButton, _prevButton, _repeatButton, _webButton, _musicName,
        _composerName, _minutesText, _secondsText, _playIcon, _pauseIcon, _repeatAllIcon, _repeatSingleIcon, _slider,
        _sliderHelper));
}

void MusicRoomSequence::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &MusicRoomSequence::OnTapBack});
    UIUtil::AddListener(_playButton, {this, &MusicRoomSequence::TurnPlay});
    UIUtil::AddListener(_nextButton, {this, [this] { PlayNext(1); }});
    UIUtil::AddListener(_prevButton, {this, [this] { PlayNext(-1); }});
    UIUtil::AddListener(_repeatButton, {this, &MusicRoomSequence::TurnRepeat});
    UIUtil::AddListener(_webButton, {this, &MusicRoomSequence::OpenWeb});
    // Read once on creation, so MusicRoomMode has to be set before the scene is entered.
    UIUtil::SetDisplay(_webButton, MusicRoomMode == Mode::Normal);
    _sliderHelper->OnSelectStart = {this, [this] { _isHeld = true; }};
    _sliderHelper->OnSelectEnd = {this, [this]
        {
            // The exchange comes first, so the hold is released even when no tune has been
            // started. Otherwise the tune starts again from the place the slider was left at.
            if (std::exchange(_isHeld, false) && _lastAudioStatus)
                Play(int64_t(_slider->Value()));
        }};
    _grid->OnUpdateItem().AddListener({this, &MusicRoomSequence::OnUpdateItem});
}

void MusicRoomSequence::WhenStarted()
{
    CreateMusicList();
    UpdatePlayButton();
    UpdateProgress();
    NowLoading::Instance()->Hide();
}

void MusicRoomSequence::OnTapBack()
{
    // MusicRoomMode is static and outlives the scene; it is put back to Normal here, so that the
    // next visit doesn't inherit Recollection.
    GoTo(std::exchange(MusicRoomMode, Mode::Normal) == Mode::Normal ? SceneDefine::StaticScene::Home
                                                                    : SceneDefine::StaticScene::RecollectionHome);
}

// ---- the list

void MusicRoomSequence::CreateMusicList()
{
    // The period is checked once, on entering. The list stays the same afterwards, which keeps
    // _currentIndex and the indices held by the rows valid.
    _musicList = Sorted(Master().Get<MstAudioBgmRecord>().FindAll(
                            [](const auto& tune)
                            {
                                return tune.Id > 0 && tune.DisplayOrder > 0
                                    && AppTimeUtil::IsWithinPeriod(tune.DisplayStart, tune.DisplayEnd);
                            }),
        &MstAudioBgmRecord::DisplayOrder);
    _grid->SetMaxItemCount(int(_musicList.size()));
    _grid->ForceUpdateItems();
}

void MusicRoomSequence::OnUpdateItem(int index, SceneObject* cell)
{
    // A paused tune keeps its status and so its mark in the list; the mark goes when the music is
    // stopped.
    if (size_t(index) < _musicList.size())
        cell->Get<MusicRoomListItem>()->Initialize(*_musicList[size_t(index)],
            _lastAudioStatus && size_t(index) == _currentIndex, {this, [this, index] { PlayAt(size_t(index)); }});
}

// ---- playing

void MusicRoomSequence::TurnPlay()
{
    // Nothing started yet, or the sound is no longer valid: the chosen tune begins from the start.
    if (IsNullOrInvalid(_lastAudioStatus))
        return Play(0);
    if (_lastAudioStatus->IsPaused())
        _lastAudioStatus->Resume();
    else
        _lastAudioStatus->Pause();
    UpdatePlayButton();
}

// The start time is in milliseconds. With an empty list there is no current tune, and this does no
// more than stop and redraw.
void MusicRoomSequence::Play(int64_t startTime)
{
    StopMusic();
    if (const auto tune = Current())
        _lastAudioStatus = AudioManager::PlayBgm(tune->Id, int32_t(startTime));
    UpdatePlayButton();
    _grid->ForceUpdateItems();
}

// Redraws nothing itself; Play and OpenWeb refresh the buttons and rows after it.
void MusicRoomSequence::StopMusic()
{
    AudioManager::StopBgmAll();
    _lastAudioStatus = nullptr;
}

void MusicRoomSequence::PlayAt(size_t index)
{
    _currentIndex = index;
    Play(0);
}

void MusicRoomSequence::PlayNext(int way)
{
    const size_t count = _musicList.size();
    if (count == 0)
        return;
    // Adding count first lets the list wrap backwards: with 10 tunes, going back from 0 gives (0 +
    // 10 - 1) % 10 = 9, and going on from 9 gives 20 % 10 = 0. The unsigned -1 wraps round in the
    // sum and comes out right.
    PlayAt((_currentIndex + count + size_t(way)) % count);
    _grid->Focus(int(_currentIndex));
}

void MusicRoomSequence::TurnRepeat()
{
    // Also changes the slider's range on the next frame. Turning single repeat off past the tune's
    // one-play end makes the next tune start.
    _isSingle = !_isSingle;
    UpdatePlayButton();
}

void MusicRoomSequence::OpenWeb()
{
    // The status is dropped, not paused, so the play button later starts the tune from the
    // beginning.
    StopMusic();
    UpdatePlayButton();
    _grid->ForceUpdateItems();
    OpenAddress(WebViewManager::GetUri(MstWebTypeEnum::MusicSpecialSite));
}

// ---- what is seen

void MusicRoomSequence::UpdatePlayButton()
{
    const bool isPlaying = _lastAudioStatus && !_lastAudioStatus->IsPaused();
    UIUtil::SetDisplay(_playIcon, !isPlaying);
    UIUtil::SetDisplay(_pauseIcon, isPlaying);
    UIUtil::SetDisplay(_repeatAllIcon, !_isSingle);
    UIUtil::SetDisplay(_repeatSingleIcon, _isSingle);
    if (const auto tune = Current())
    {
        _musicName->Text = tune->DisplayName;
        _composerName->Text = tune->ComposerName;
    }
}

void MusicRoomSequence::EachFrame()
{
    Screen::EachFrame();
    UpdateProgress();
}

void MusicRoomSequence::UpdateProgress()
{
    const auto tune = Current();
    const bool isPlaying = tune && _lastAudioStatus;
    _slider->Interactable = isPlaying && _lastAudioStatus->IsValid();
    // Single repeat covers the whole track, list mode ends where one play ends, and 0 stands for
    // nothing playing.
    _slider->Most =
        isPlaying ? float(_isSingle ? MusicTime::GetTrackTime(*tune) : MusicTime::GetOnePlayEndTime(*tune)) : 0;
    // While the player drags, the slider belongs to them: it isn't moved and no next tune starts,
    // yet the time below follows it.
    if (!_isHeld)
    {
        const int64_t position = isPlaying ? MusicTime::GetPosition(*tune, _lastAudioStatus->TimeFromSamples()) : 0;
        _slider->SetValue(float(position), false);
        // The check for a range above 0 matters: in silence position and range are both 0, and the
        // room would start playing by itself.
        if (!_isSingle && _slider->Most > 0 && float(position) >= _slider->Most)
            return PlayNext(1);
    }
    // 125000 milliseconds are 125 seconds, shown as 02 and 05.
    const int64_t seconds = int64_t(_slider->Value()) / 1000;
    _minutesText->Text = TwoDigits(seconds / 60);
    _secondsText->Text = TwoDigits(seconds % 60);
}

} // namespace App
