/*
 * Fills the cut-in for the damage dealt before a fight and then plays its hit. Initialize lets the
 * base class take the damage first, then adds the texts, the shell count and the pictures of the
 * two in reserve from the battle's settings, and starts the cut-in sound. WaitForDamageEffect runs
 * later, as it needs the damage type to choose sound and effect.
 */
#include "wall/fight/WallDefenseInitialDamage.hpp"

#include "audio/AudioManager.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseInitialDamage)

void WallDefenseInitialDamage::Bind(SceneFields& fields)
{
    BattleInitialDamage::Bind(fields);
    fields.Bind(NAMED(_charas, _textSkillName, _textSpecialItemTitle, _textSpecialItemValue, _textSubTitle,
        _textSubValue, _textChainValue, _effects));
}

void WallDefenseInitialDamage::Initialize(const InitialDamage& initialDamage)
{
    using enum MstMessageTypeEnum;
    BattleInitialDamage::Initialize(initialDamage);
    const BattleBasicData& battle = *BattleCore::Instance()->Setting;
    // Both labels get the same message. The two arguments are rich text tags, so whatever the
    // message sets between them is drawn at 70% size.
    for (const auto& label : {_textSkillName, _textSpecialItemTitle})
        UIUtil::SetText(label, Message::Get(WallDefenseSpecialWeapon, {"<size=70%>", "</size>"}));
    UIUtil::SetText(_textSubTitle, Message::Get(Sub) + Message::Get(Might));
    UIUtil::SetText(_textChainValue, StringExtensions::WithComma(battle.InitialChain) + " Chain");
    // Without wall data both values and the pictures stay as they were, but the sound below is
    // still played.
    if (const auto& wall = battle.BattleWallDefenseData)
    {
        // Both counts are shown as one sum: 3 and 2 read as 5, followed by the unit from the
        // messages.
        UIUtil::SetText(_textSpecialItemValue,
            std::to_string(wall->SpecialItemCount + wall->GraceCount) + Message::Get(BulletCount));
        UIUtil::SetText(_textSubValue, std::to_string(wall->SubMight));
        ShowCharas(*battle.PartyData);
    }
    AudioManager::PlaySe(SeMap::BundleCue::Se_WallDefense_MercuryBullet_CutIn);
}

void WallDefenseInitialDamage::ShowCharas(const ClientPartyData& party)
{
    // Counts filled pictures, not positions: if Sub1 is empty, Sub2 takes the first picture, so
    // there is no gap before it.
    size_t shown = 0;
    for (const auto position : {MstPartyUnitPositionEnum::Sub1, MstPartyUnitPositionEnum::Sub2})
        if (const auto unit = party.GetUnit(position); unit && unit->Style)
        {
            SpriteManager::SetStyleKneeUp(
                _charas[shown], unit->Style->StyleId, SpriteManager::CharaKneeUpPart::All, _loadInfos[shown]);
            ++shown;
        }
}

Routine WallDefenseInitialDamage::WaitForDamageEffect()
{
    static constexpr SeMap::BundleCue Sounds[] = {
        SeMap::BundleCue::Se_Hit_02, SeMap::BundleCue::Se_CriticalHit_02, SeMap::BundleCue::Se_CriticalHit_03};
    // The distance from MercuryCannonNormal picks both the sound and the effect, so that type
    // gives 0 and Se_Hit_02. The type must be that one or one of the two after it, and _effects
    // must follow the same order.
    const size_t strength = size_t(_initialDamage.DispType) - size_t(InitialDamage::DisplayType::MercuryCannonNormal);
    AddDamage();
    AudioManager::PlaySe(Sounds[strength]);
    const auto effect = Instantiate<InitialDamageEffect>(_effects[strength], BattleCore::Instance()->ObjectRoot());
    co_yield effect->WaitForAnimation();
    // The effect is our own instance, and it may go only once its animation has ended.
    effect->GetSceneObject()->Destroy();
}

} // namespace App
