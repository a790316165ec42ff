#pragma once
#include "core/QelComponent.hpp"
#include "data/queries/battle/Might.hpp"
#include "kit/cells/CharacterInfoParamText.hpp"
#include "ui/QelUIGauge.hpp"

#include <vector>

namespace App
{

struct ClientPartyUnitData;

// How strong somebody is, and where what they carry makes a difference: crew/StatusPage.json
class CharacterStatusPage final : public QelComponent
{
public:
    // `marksMight`: its colour tells whether the setting's quest asks for more or for less than others.
    void Show(const ClientPartyUnitData& unit, const MightSetting* setting, bool marksMight);

private:
    struct Row
    {
        MstCharaStatusTypeEnum Type{};
        Handle<CharacterInfoParamText> Param;

        void Bind(SceneFields& fields) { fields.Bind(NAMED(Type, Param)); }
    };

    void Bind(SceneFields& fields) override;
    void ShowLevel(const CharaData& chara, bool isOwner);

    Handle<Label> _level, _levelNext, _might, _totalBondPointText;
    Handle<QelUIGauge> _levelGauge;
    std::vector<Row> _rows;
};

} // namespace App
