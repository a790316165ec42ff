#pragma once
#include "dialogs/TaskComponent.hpp"
#include "party/EditedPartys.hpp"
#include "ui/text/QelUITextCountUp.hpp"

namespace App
{

// What the wall's defence adds to the screen of parties: three teams that stand there at the same time, and make each
// other stronger. With it on a PartyEdit that screen is about them: party/PartyEditWallDefense.json
class PartyEditWallDefense final : public TaskComponent
{
public:
    static EditedPartys TakePartys(); // nobody, and nothing, is in two of them
    void Show(const EditedPartys& teams, int32_t partyNo);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    static void ShowBonus(QelUITextCountUp* number, std::optional<int64_t>& shown, int64_t value);

    Handle<Label> _wdPartyName;
    Handle<QelUITextCountUp> _bonusAttack, _bonusHp;
    Handle<AppButton> _bonusInfoButton;
    std::optional<int64_t> _attack, _hp; // as they are shown
};

} // namespace App
