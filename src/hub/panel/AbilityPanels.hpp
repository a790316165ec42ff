#pragma once
#include "data/rules/panel/PointTable.hpp"
#include "hub/HubBase.hpp"
#include "hub/panel/ClientAbilityPanelTable.hpp"
#include "records/protocol/growth.hpp"
#include "records/user/chara.hpp"

#include <optional>

namespace App
{

// The boards of the styles, and what the player puts into them. The boards of all styles are worked out anew after
// every change that could open a panel; those that have opened are kept in the preferences until a screen shows them.
class AbilityPanels : public virtual HubBase
{
public:
    const ClientAbilityPanelTable& GetAbilityPanelTable() const { return _clientAbilityPanelTable; }
    // `addCommon`: with the common panels of the character's other styles behind them.
    ClientAbilityPanelList GetAbilityPanelList(int64_t styleId, bool addCommon) const;
    int64_t GetAbilityPanelUsedPoint(int64_t styleId) const;
    bool IsUpgradablePanel(int64_t styleId) const; // whether its points are enough for another level of some panel
    int64_t GetStyleRarityId(int64_t styleId) const; // of one that isn't there yet: the one it comes with
    const PointTable& GetPanelPointTable();

    void UpdateClientAbilityPanelAll(bool writeUnlockLog);
    void UpdateClientAbilityPanel(int64_t styleId, bool writeUnlockLog);

    // Takes the panels with the points that they are to have. None when there was nothing to send or no answer, here
    // and below.
    AnswerTo<ProtocolAbilityPanelUsePointRequest> SendAbilityPanelUpgrade(List<Ref<AbilityPanelData>> panels);
    AnswerTo<ProtocolAbilityPanelResetPointRequest> SendAbilityPanelReset(int64_t styleId);

protected:
    AbilityPanels();

private:
    using PanelDatas = List<Ref<AbilityPanelData>>;

    ClientAbilityPanelList CreateAbilityPanelList(
        const MstPlayerStyleRecord& style, const PanelDatas& panels, const List<int64_t>& readDramaSceneIds);
    ClientAbilityPanelList CreateEmptyClientAbilityPanelDataList(const MstPlayerStyleRecord& style) const;
    void NoteUnlocked(int64_t styleId, const ClientAbilityPanelList& list) const;

    ClientAbilityPanelTable _clientAbilityPanelTable;
    std::optional<PointTable> _cacheAbilityPanelPointTable;
};

} // namespace App
