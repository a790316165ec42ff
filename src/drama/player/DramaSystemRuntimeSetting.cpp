/*
 * Builds the options for one playing of a story from master data and the saved preferences, then
 * lets the speed be cycled and auto mode be switched. The speed index and IsAuto are the real
 * state; TextSpeed, TextSpeedName and AutoName are derived from them again after a toggle. Changes
 * reach the preferences only through UpdateAppPrefs.
 */
#include "drama/player/DramaSystemRuntimeSetting.hpp"

#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

DramaSystemRuntimeSetting::DramaSystemRuntimeSetting(
    Ref<const DramaSceneSetting> baseSetting, int64_t worldLayerId, int32_t skipIndex)
    : WorldLayerId(worldLayerId),
      SkipIndex(skipIndex),
      _baseSetting(std::move(baseSetting))
{
    if (const auto system = GetDefault(Master().Get<MstDramaSystemSettingRecord>()))
    {
        MonologueColor = GetHtmlString(Master().Get<MstDramaColorPalletteRecord>(), system->MonologueColor);
        _baseTextWaitTime = system->TextWaitTime;
    }
    const auto speeds = Master().Get<MstDramaOptionTextSpeedRecord>();
    for (const auto& speed : Sorted(
             speeds.FindAll([](const auto& row) { return row.Id != 0; }), &MstDramaOptionTextSpeedRecord::DisplayOrder))
        _textSpeedList.push_back(speed->Id);
    _textSpeedIndex = AppPrefs::GetDramaTextSpeedIndex();
    IsAuto = AppPrefs::GetDramaAuto();
    // Needs the base wait time, the sorted list and the saved index, so it comes after all three
    // are set.
    UpdateTextSpeed();
    UpdateAuto();
}

void DramaSystemRuntimeSetting::UpdateTextSpeed()
{
    // The saved index may not fit the list; the speed and its name then stay as they were.
    if (_textSpeedIndex < 0 || size_t(_textSpeedIndex) >= _textSpeedList.size())
        return;
    const auto speed = Master().Get<MstDramaOptionTextSpeedRecord>().Get(_textSpeedList[size_t(_textSpeedIndex)]);
    if (!speed)
        return;
    // Speed is a divisor: a base wait of 0.1 and a speed of 2 give 0.05 seconds a step. Values of
    // 0 or less are passed on unchanged, which also avoids dividing by zero.
    TextSpeed = speed->Speed > 0 ? _baseTextWaitTime / speed->Speed : speed->Speed;
    TextSpeedName = speed->DisplayName;
}

void DramaSystemRuntimeSetting::UpdateAuto() { AutoName = IsAuto ? "AUTO…" : "AUTO"; }

void DramaSystemRuntimeSetting::ToggleTextSpeed()
{
    ++_textSpeedIndex;
    if (!_textSpeedList.empty())
        _textSpeedIndex %= int32_t(_textSpeedList.size());
    UpdateTextSpeed();
}

void DramaSystemRuntimeSetting::ToggleAuto()
{
    IsAuto = !IsAuto;
    UpdateAuto();
}

void DramaSystemRuntimeSetting::UpdateAppPrefs() const
{
    AppPrefs::SetDramaTextSpeedIndex(_textSpeedIndex);
    AppPrefs::SetDramaAuto(IsAuto);
    AppPrefs::Save(); // also how the options were left and skipped
}

} // namespace App
