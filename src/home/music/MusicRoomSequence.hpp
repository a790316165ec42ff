#pragma once
#include "audio/IAudioStatus.hpp"
#include "dialogs/Screen.hpp"
#include "records/master/audio.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"
#include "ui/SliderHelper.hpp"

namespace App
{

// A tune in the list.
class MusicRoomListItem final : public QelComponent
{
public:
    void Initialize(const MstAudioBgmRecord& tune, bool isPlaying, const Callback<void()>& onClick);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _name, _composer, _playingIcon)); }

    Handle<AppButton> _button;
    Handle<Label> _name, _composer;
    Handle<SceneObject> _playingIcon;
};

// All tunes of the game, to be listened to in peace.
class MusicRoomSequence final : public Screen
{
public:
    enum class Mode
    {
        Normal,
        Recollection // after the service's end
    };
    static inline Mode MusicRoomMode = Mode::Normal; // whoever leads here says it

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;
    void OnTapBack() override;

    void CreateMusicList();
    const MstAudioBgmRecord* Current() const { return _musicList.empty() ? nullptr : _musicList[_currentIndex].get(); }
    void OnUpdateItem(int index, SceneObject* cell);
    void TurnPlay(); // or pause
    void Play(int64_t startTime);
    void StopMusic();
    void PlayAt(size_t index);
    void PlayNext(int way);
    void TurnRepeat();
    void OpenWeb();
    void UpdatePlayButton();
    void UpdateProgress();

    Handle<QelUIEndlessGrid> _grid;
    Handle<AppButton> _backButton, _playButton, _nextButton, _prevButton, _repeatButton, _webButton;
    Handle<Label> _musicName, _composerName, _minutesText, _secondsText;
    Handle<SceneObject> _playIcon, _pauseIcon, _repeatAllIcon, _repeatSingleIcon;
    Handle<Slider> _slider;
    Handle<SliderHelper> _sliderHelper;

    List<Ref<const MstAudioBgmRecord>> _musicList;
    size_t _currentIndex = 0;
    Ref<IAudioStatus> _lastAudioStatus; // none while nothing plays
    bool _isSingle = false; // the same one again and again; else the next one follows
    bool _isHeld = false; // the player looks for a place in it
};

} // namespace App
