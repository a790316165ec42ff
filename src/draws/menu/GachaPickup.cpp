#include "draws/menu/GachaPickup.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "engine/Clock.hpp"
#include "kit/panels/SpiritTarget.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaPickup)

namespace
{

constexpr double TimeForEach = 5; // seconds

} // namespace

void GachaPickup::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _spineParent, _image, _weaponTypeIcon, _attributionIcon, _name, _title, _rarityStars,
        _keyCharacter, _simpleAnimation, _nextButton));
}

void GachaPickup::WhenCreated()
{
    UIUtil::AddListener(_nextButton, {this, [this] { _next = true; }});
}

void GachaPickup::Initialize(const GachaUtil::GachaSets& sets, MstGachaDisplayTypeEnum displayType, int64_t gachaId)
{
    const auto& master = MasterdataAccessor::Instance();
    _displayType = displayType;
    _gachaId = gachaId;
    _datas.clear();
    if (!sets.empty() && !GachaUtil::GetStepUpInfo(sets).IsValid)
    {
        for (const int64_t id : GachaUtil::GetPickupStyles(sets.front(), master))
            _datas.push_back({.StyleId = id});
        for (const int64_t id : GachaUtil::GetPickupSpirits(sets.front(), master))
            _datas.push_back({.SpiritId = id});
    }
    UIUtil::SetDisplay(_root, !_datas.empty());
    _show.Start(_datas.empty() ? Routine() : Play());
}

Routine GachaPickup::Play()
{
    for (size_t i = 0;; i = (i + 1) % _datas.size())
    {
        UIUtil::Restart(_simpleAnimation, "Default");
        if (_datas[i].StyleId > 0)
            SetStyle(_datas[i].StyleId);
        else
            SetSpirit(_datas[i].SpiritId);
        if (_datas.size() < 2)
            co_return;
        _next = false;
        for (const double end = Clock::GameTime() + TimeForEach; !_next && Clock::GameTime() < end;)
            co_yield Frame();
        co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Out");
    }
}

// The finest clothes for an event, else the first ones.
int64_t GachaPickup::GetImageId(int64_t styleId) const
{
    const auto& master = MasterdataAccessor::Instance();
    if (_displayType != MstGachaDisplayTypeEnum::Event)
        return GachaUtil::GetImageIdFromStyleId(styleId, master);
    int64_t imageId = 0, rarity = 0;
    for (const auto& image : master.Get<MstPlayerImageRecord>().Each(&MstPlayerImageRecord::StyleId, styleId))
        if (image.RarityId > rarity)
        {
            imageId = image.Id;
            rarity = image.RarityId;
        }
    return imageId;
}

void GachaPickup::SetStyle(int64_t styleId)
{
    const auto& master = MasterdataAccessor::Instance();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style)
        return;
    UIUtil::SetText(_name, FieldOf(master.Get<MstCharaRecord>().Get(style->CharaId), &MstCharaRecord::DisplayName));
    UIUtil::SetText(_title, style->DisplayName);
    UIUtil::SetDisplay(_weaponTypeIcon, true);
    _weaponTypeIcon->Initialize(style->WeaponCategoryId);
    UIUtil::SetDisplay(_attributionIcon, true);
    _attributionIcon->Initialize(FieldOf(GetMagicAttribution(style, master), &MstMagicAttributionRecord::Attribution));
    UIUtil::SetDisplay(_keyCharacter, GachaUtil::IsKeyCharacter(_gachaId, style, master));
    _rarityStars->Initialize(style->InitRarityId, style->InitRarityId);
    UIUtil::SetDisplay(_image, false);
    UIUtil::SetDisplay(_spineParent, true);
    _spineParent->Show(GetImageId(styleId), SpineManager::Type::Large);
}

void GachaPickup::SetSpirit(int64_t spiritId)
{
    const auto spirit = MasterdataAccessor::Instance().Get<MstSpiritRecord>().Get(spiritId);
    if (!spirit)
        return;
    UIUtil::SetText(_name, spirit->AnotherName);
    UIUtil::SetText(_title, spirit->DisplayName);
    const auto blessing = MasterdataAccessor::Instance().Get<MstSpiritBlessingRecord>().Get(spirit->BlessingId);
    ShowTarget(_weaponTypeIcon, _attributionIcon, FieldOf(blessing, &MstSpiritBlessingRecord::TargetWeaponCategoryId),
        FieldOf(blessing, &MstSpiritBlessingRecord::TargetMagicAttributionId));
    UIUtil::SetDisplay(_keyCharacter, false);
    _rarityStars->Initialize(spirit->RarityId, spirit->RarityId);
    UIUtil::SetDisplay(_spineParent, false);
    SpriteManager::SetSpiritWhole(_image, spiritId, _spiritLoadInfo);
}

} // namespace App
