#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "battle/hud/sheet/CharacterAbilityInfo.hpp"
#include "battle/hud/sheet/CharacterAilmentInfo.hpp"
#include "battle/hud/sheet/CharacterBasicInfo.hpp"
#include "battle/hud/sheet/CharacterResistInfo.hpp"
#include "battle/hud/sheet/CharacterStatusEffectInfo.hpp"
#include "battle/hud/sheet/CharacterTextInfo.hpp"
#include "dialogs/DialogContent.hpp"

namespace App
{

// All that is known of somebody in the fight, as it is when they are looked up; the arrows lead on to the others.
class CharacterBattleInfoDialogContent final : public DialogContent
{
public:
    using Characters = std::vector<Handle<CharacterActor>>;

    static void Open(const Characters& characterActors, int index); // not over the menu or another dialog
    void Initialize(Characters characterActors, int index);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Show(int index);
    int Next(int step) const; // alive; where it stands when there is none
    void OnTapLeft() { Show(Next(-1)); }
    void OnTapRight() { Show(Next(1)); }
    void UpdateArrowDisplay() const;
    void OpenTextInfo(const std::string& text, Vector3 pos);

    Handle<ScrollRect> _scrollView;
    Handle<CharacterBasicInfo> _characterBasicInfo;
    Handle<CharacterResistInfo> _characterResistInfo;
    Handle<CharacterAilmentInfo> _characterAilmentInfo;
    Handle<CharacterAbilityInfo> _characterAbilityInfo;
    Handle<CharacterStatusEffectInfo> _characterStatusEffectInfo;
    Handle<CharacterTextInfo> _characterTextInfo;
    Handle<AppButton> _buttonLeft, _buttonRight;

    Characters _characterActors;
    int _index = 0;
};

} // namespace App
