/*
 * Moves the settings of a fight between the device, the battle system and the bar. Initialize runs
 * on BattleNews::OnSetUp and loads them into the system, where taps on speed and auto then change
 * them. The system's OnUpdate copies them into _settings; EachFrame shows that copy and
 * WhenDestroyed saves it. Speeds are stored as places in the scene's lists, and the other
 * settings, apart from plain auto, under the name of the battle's mode.
 */
#include "battle/hud/controls/BattleConfig.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/flow/BattleTutorialSystem.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/productions/HitStopManager.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Speeds = std::vector<BattleSettings::BattleSpeed>;

// The device keeps places in a list. A scene may offer others than the one that wrote them.
BattleSettings::BattleSpeed SpeedAt(const Speeds& speeds, int32_t index)
{
    // A place outside the list, such as 2 in a list of two, gives the first speed. The list must
    // not be empty, as front() needs an entry.
    return index >= 0 && size_t(index) < speeds.size() ? speeds[size_t(index)] : speeds.front();
}

int32_t PlaceOf(const Speeds& speeds, BattleSettings::BattleSpeed speed)
{
    // A speed that isn't in the list is stored as place 0, which SpeedAt reads back as the first
    // one.
    const auto found = std::ranges::find(speeds, speed);
    return found == speeds.end() ? 0 : int32_t(found - speeds.begin());
}

// The two speeds aren't filled in here, since they depend on the scene's lists; Initialize adds
// them.
BattleSettings Load(BattleConfig::Mode mode)
{
    using enum BattleConfig::Mode;
    using BattleTarget = BattleSettings::BattleTarget;
    const std::string name(NameOf(mode));
    const bool isWall = mode == WallDefense;
    // IsAuto is read without the mode's name, so it carries over from one kind of battle to the
    // next.
    BattleSettings settings{.IsAuto = AppPrefs::GetBattleAuto(),
        .IsBossAuto = AppPrefs::GetBattleBossAuto(name, isWall),
        .Target =
            BattleTarget(AppPrefs::GetBattleTarget(name, int32_t(isWall ? BattleTarget::Boss : BattleTarget::Fast))),
        .AutoOverDrive = BattleSettings::AutoOverDriveEnum(AppPrefs::GetAutoOverDrive(name)),
        .SkipOverDrive = BattleSettings::SkipOverDriveEnum(AppPrefs::GetSkipOverDrive(name)),
        .IsUseCorrectedMove = AppPrefs::GetUseCorrectedMove(name, false)};
    // Save writes this value as it is, so it has to be dropped here on the way in.
    if (settings.SkipOverDrive == BattleSettings::SkipOverDriveEnum::SkipAlways)
        settings.SkipOverDrive = {}; // holds for one fight
    return settings;
}

void Save(const BattleSettings& settings, BattleConfig::Mode mode)
{
    const std::string name(NameOf(mode));
    // IsAutoAfter alone is enough to store auto as on, and the next Load then puts it into IsAuto.
    AppPrefs::SetBattleAuto(settings.IsAuto || settings.IsAutoAfter);
    AppPrefs::SetBattleTarget(name, int32_t(settings.Target));
    AppPrefs::SetBattleBossAuto(name, settings.IsBossAuto);
    AppPrefs::SetAutoOverDrive(name, int32_t(settings.AutoOverDrive));
    AppPrefs::SetSkipOverDrive(name, int32_t(settings.SkipOverDrive));
    AppPrefs::SetUseCorrectedMove(name, settings.IsUseCorrectedMove);
}

} // namespace

HOVRA_COMPONENT(BattleConfig)

void BattleConfig::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_buttonConfig, _buttonSpeed, _buttonAuto, _nullAuto, _nullManual, _textSpeed, _clipPlayer));
    // Both lists have defaults in the class, so a scene may leave them out.
    fields.BindOptional(NAMED(_battleSpeedManualList, _battleSpeedAutoList));
}

void BattleConfig::WhenCreated()
{
    UIUtil::AddListener(_buttonConfig, {this, &BattleConfig::OnTapConfig});
    UIUtil::AddListener(_buttonSpeed, {this, &BattleConfig::OnTapSpeed});
    UIUtil::AddListener(_buttonAuto, {this, &BattleConfig::OnTapAuto});
    BattleNews::OnSetUp.Add({this, &BattleConfig::Initialize});
    BattleNews::OnConfigEnabled.Add({this, &BattleConfig::SetEnable});
}

BattleConfig::Mode BattleConfig::GetMode()
{
    const auto& setting = BattleManager::Instance()->Setting();
    // The first kind that holds wins, so the order decides for a battle that answers to more than
    // one.
    return setting->IsWallDefenseBattle() ? Mode::WallDefense
        : setting->IsRescueBattle()       ? Mode::Rescue
        : setting->IsEscapeBattle()       ? Mode::Escape
                                          : Mode::Normal;
}

void BattleConfig::Initialize()
{
    const auto system = NormalBattleSystem::Instance();
    _mode = GetMode();
    // This replaces the settings as a whole, so the speeds must be set after it.
    system->Settings = Load(_mode);
    system->Settings.SpeedAuto = SpeedAt(_battleSpeedAutoList, AppPrefs::GetBattleSpeedAuto());
    system->Settings.SpeedManual = SpeedAt(_battleSpeedManualList, AppPrefs::GetBattleSpeedManual());
    // Until the system's first update _settings stays empty, and so EachFrame shows nothing and
    // WhenDestroyed saves nothing.
    system->OnUpdate.AddOnce({this, [this] { _settings = NormalBattleSystem::Instance()->Settings; }});
    SetEnable(!BattleTutorialSystem::IsPrologueBattle());
}

void BattleConfig::WhenDestroyed()
{
    // Without a copy there is nothing to save, and the device keeps what it had.
    if (!_settings)
        return;
    AppPrefs::SetBattleSpeedAuto(PlaceOf(_battleSpeedAutoList, _settings->SpeedAuto));
    AppPrefs::SetBattleSpeedManual(PlaceOf(_battleSpeedManualList, _settings->SpeedManual));
    Save(*_settings, _mode);
}

void BattleConfig::EachFrame()
{
    if (!_settings)
        return;
    // The speed's enum value is the index here, so the names must keep the order of that enum. A
    // value beyond the four leaves the text as it was.
    constexpr std::array<const char*, 4> Names{"1", "1.5", "2", "3"};
    if (const auto speed = size_t(_settings->GetBattleSpeed()); speed < Names.size())
        UIUtil::SetText(_textSpeed, Names[speed]);
    UIUtil::SetDisplay(_nullAuto, _settings->IsAuto);
    UIUtil::SetDisplay(_nullManual, !_settings->IsAuto);
}

// ---- taps; a blow with weight swallows them

bool BattleConfig::IsIdle()
{
    const auto hitStop = HitStopManager::Instance();
    // Without a hit stop manager nothing can hold the taps back. The check for the battle system
    // comes first because the tap handlers use its instance without testing it again.
    return NormalBattleSystem::Exists() && (!hitStop || hitStop->IsIdle());
}

void BattleConfig::OnTapConfig()
{
    if (IsIdle())
        NormalBattleSystem::Instance()->CreateBattlePause();
}

void BattleConfig::OnTapSpeed()
{
    if (!IsIdle())
        return;
    const auto system = NormalBattleSystem::Instance();
    // The list and the field below must be chosen by the same condition, or a place would be
    // looked up in the wrong list.
    const Speeds& speeds = system->IsAutoBattle() ? _battleSpeedAutoList : _battleSpeedManualList;
    // This is a reference, so assigning to it changes the fight's own settings.
    BattleSpeed& speed = system->IsAutoBattle() ? system->Settings.SpeedAuto : system->Settings.SpeedManual;
    // Goes round the list: with X1, X2, X3, the speed X3 is at place 2, and (2 + 1) % 3 = 0 leads
    // back to X1. A speed that isn't in the list counts as place 0 and moves on to the second
    // entry.
    speed = speeds[(size_t(PlaceOf(speeds, speed)) + 1) % speeds.size()];
    system->ApplySpeed();
}

void BattleConfig::OnTapAuto()
{
    if (IsIdle())
        NormalBattleSystem::Instance()->SetAutoBattleEnable(!NormalBattleSystem::Instance()->IsAutoBattle());
}

} // namespace App
