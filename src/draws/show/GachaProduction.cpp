/*
 * Presents one unit: Play fills the info panel, has the subclass choose tracks and text in
 * Prepare, starts the sequence and waits for the player. The button over the screen feeds _tap,
 * which also answers the sequence's skip points, so taps that jump ahead and the tap that ends it
 * go through one object. The base holds the loaders for the art and unloads them when it is
 * destroyed.
 */
#include "draws/show/GachaProduction.hpp"

#include "art/living/SpineCharaAnimation.hpp"
#include "audio/AudioManager.hpp"
#include "draws/GachaUtil.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaNewStyle)
HOVRA_COMPONENT(GachaNewSpirit)

namespace
{

constexpr Seconds BeforeGreeting{2};

} // namespace

void GachaProduction::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_director, _info, _backgroundParent, _touchBlock));
}

void GachaProduction::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, [this] { _tap.Tap(); }});
    _director->OnSkip.Add({this, [this](SequenceSkip& skip) { _tap.Answer(skip); }});
}

void GachaProduction::WhenDestroyed()
{
    _spineLoadInfo.Unload();
    _spiritLoader.Unload();
}

Routine GachaProduction::Play(Ref<GachaOpenData> unit, bool lookBack)
{
    _info->Initialize(*unit);
    // The mutes have to be set before Restart, or the sequence would begin with those left from
    // before.
    Prepare(*unit);
    _director->Restart();
    if (lookBack)
        _director->SetTime(_director->Duration());
    else
        Greet(*unit);
    // A new unit needs both a tap and the sequence at its end. Looking back has already jumped
    // there, so a tap alone is enough.
    do
        co_yield Frame();
    while (!_tap.IsTapped() || (!lookBack && _director->Time() < _director->Duration()));
}

void GachaProduction::ShowPerson(int64_t styleId, const Handle<SceneObject>& parent)
{
    const auto show = [parent](const SpineManager::Load& load)
    {
        // When the load brings nothing, nobody is placed and the sequence goes on without a
        // figure.
        const auto person = load && load->Result() ? Instantiate(load->Result(), parent) : nullptr;
        if (const auto living = person ? person->Get<SpineCharaAnimation>() : nullptr)
            living->PlayFaceAnim(MstDramaCharaFaceTypeEnum::Pose);
    };
    SpineManager::LoadSpineByImageId(
        GachaUtil::GetImageIdFromStyleId(styleId, Master()), SpineManager::Type::Large, _spineLoadInfo, {this, show});
}

// ---- a new coat

void GachaNewStyle::Bind(SceneFields& fields)
{
    GachaProduction::Bind(fields);
    fields.Bind(NAMED(_text, _spineParent));
}

void GachaNewStyle::Prepare(const GachaOpenData& unit)
{
    const int64_t rarity = unit.GetRarity();
    UIUtil::SetText(_text, unit.StyleRecord->GreetingMessage);
    // True mutes. Rarity 4 without pickup leaves Rarity03, Star03 and Star04 playing and mutes
    // Rarity01, Rarity02 and Star05; with pickup Rarity03 is muted as well.
    _director->SetMuteTrackGroup("Rarity01", rarity != 2);
    _director->SetMuteTrackGroup("Rarity02", rarity != 3);
    _director->SetMuteTrackGroup("Rarity03", rarity < 4 || unit.IsPickup); // those have a fanfare of their own
    _director->SetMuteTrackGroupFromPath("IntroRarityStar/Star03", rarity < 3);
    _director->SetMuteTrackGroupFromPath("IntroRarityStar/Star04", rarity < 4);
    _director->SetMuteTrackGroupFromPath("IntroRarityStar/Star05", rarity < 5);
    ShowPerson(unit.StyleId, _spineParent);
}

void GachaNewStyle::Greet(const GachaOpenData& unit) { Run(Speak(unit.StyleId)); }

Routine GachaNewStyle::Speak(int64_t styleId)
{
    // Greet starts this without waiting for it, so the two seconds pass while the sequence is
    // already running.
    co_yield BeforeGreeting;
    AudioManager::PlayVoice(styleId, VoiceMap::BundleStyleCue::CharacterGet);
}

// ---- a new Glim

void GachaNewSpirit::Bind(SceneFields& fields)
{
    GachaProduction::Bind(fields);
    fields.Bind(NAMED(_text, _spiritRoot));
}

void GachaNewSpirit::Prepare(const GachaOpenData& unit)
{
    const int64_t rarity = unit.GetRarity();
    const auto key = Master().Get<MstSpiritProtectionKeyRecord>().Get(unit.SpiritRecord->ProtectionKeyId);
    UIUtil::SetText(_text, FieldOf(key, &MstSpiritProtectionKeyRecord::DisplayName));
    // A pickup leaves both groups as they are. Otherwise just one plays: Rarity01 below 3,
    // Rarity02 from 3 on.
    if (!unit.IsPickup)
    {
        _director->SetMuteTrackGroup("Rarity01", rarity >= 3);
        _director->SetMuteTrackGroup("Rarity02", rarity < 3);
    }
    // A pickup of rarity 1 still gets Star02 and Star03, but Star04 goes by rarity alone.
    _director->SetMuteTrackGroupFromPath("IntroRarityStar/Star02", !unit.IsPickup && rarity < 2);
    _director->SetMuteTrackGroupFromPath("IntroRarityStar/Star03", !unit.IsPickup && rarity < 3);
    _director->SetMuteTrackGroupFromPath("IntroRarityStar/Star04", rarity < 4);
    _spiritLoader.Load(unit.SpiritId, _spiritRoot, false);
}

} // namespace App
