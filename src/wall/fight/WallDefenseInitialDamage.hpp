#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "battle/productions/BattleInitialDamage.hpp"
#include "engine/ui/Label.hpp"

#include <array>

namespace App
{

// The Salt Gun fires before a fight begins. The two in reserve load it; the more shells, the stronger they and the
// longer the chain, the harder it hits: battle/opening/InitialDamage01.json
class WallDefenseInitialDamage final : public BattleInitialDamage
{
public:
    void Initialize(const InitialDamage& initialDamage) override;
    Routine WaitForDamageEffect() override;

private:
    void Bind(SceneFields& fields) override;
    void ShowCharas(const ClientPartyData& party);

    std::array<Handle<Image>, 2> _charas;
    std::array<SpriteManager::LoadInfo, 2> _loadInfos;
    Handle<Label> _textSkillName, _textSpecialItemTitle, _textSpecialItemValue, _textSubTitle, _textSubValue,
        _textChainValue;
    std::vector<Ref<const Template>> _effects; // by strength
};

} // namespace App
