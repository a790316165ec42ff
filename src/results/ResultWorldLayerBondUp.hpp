#pragma once
#include "core/QelComponent.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "hub/bond/Bonds.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/marks/BondTeamGauge.hpp"
#include "results/ResultWorldLayerBondUpCharaListItem.hpp"

#include <optional>

namespace App
{

class CommonFlagBackground;

// Who came closer in a world layer, and how far that brings the whole crew: results/WorldLayerBondUp.json
class ResultWorldLayerBondUp final : public QelComponent
{
public:
    struct Setting
    {
        bool IsQuestResult = false;
        std::optional<int> CanvasSortOrder;
        int64_t WorldLayerId = 0;
        int64_t DungeonId = 0;
        int64_t TotalBondPoint = 0; // of the crew, afterwards
        List<int64_t> UsedStyleIds = List<int64_t>::Empty(); // in the order of the party
        List<int64_t> BattleBondupCharaIds = List<int64_t>::Empty();
        Ref<CalcBond::Result> BondResult;
        List<int64_t> UnlockDramaSceneIds;
    };

    void StartResult(Setting setting); // once
    Routine WaitFinish();

    struct BondUpStyleData
    {
        int64_t StyleId = 0;
        bool BondUp = false;
        bool operator==(const BondUpStyleData&) const = default;
    };
    // Those of the party, and others who came closer. When there are too many, the last ones without a gain are left
    // out.
    static std::vector<BondUpStyleData> GetDispStyleIds(
        const List<int64_t>& usedStyleIds, List<int64_t> bondUpCharaIds, size_t rows);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void ShowRow(ResultWorldLayerBondUpCharaListItem* row, int64_t styleId, size_t index) const;
    int64_t AddedPoints() const;
    bool CheckWorldLayerBondLimit() const;

    Routine Play();
    Routine WaitForPictures();
    void ShowCharas();
    Routine ShowGains();
    Routine UpdateBondPointCountUp();
    Routine ShowLimit();
    Routine ShowStepMessage();
    Routine WaitForIdle();

    Handle<Canvas> _canvas;
    Handle<CommonFlagBackground> _flagBg;
    Handle<TapScreen> _tapScreen;
    Handle<AppButton> _btnScreen; // a tap anywhere doubles the speed
    Handle<BondTeamGauge> _teamGauge;
    Handle<SceneObject> _objBondTotal, _objMessage, _objBondLimit;
    Handle<Image> _heroImage;
    Handle<CharacterIcon> _heroNeedWordImage; // the same one, who says what the rope is good for
    Handle<Label> _messageText, _bondLimitText;
    std::vector<Handle<ResultWorldLayerBondUpCharaListItem>> _bondUpCharas;
    Handle<ClipPlayer> _animHero, _animScreen, _animBondLimit; // "Default"; "Shake01", "Shake02"; "Default", "Out"

    SpriteManager::LoadInfo _heroLoadInfo;
    Setting _setting;
    Bonds::TeamGauge _gauge;
    int64_t _beforeTotalBondPoint = 0;
    bool _isUnlocked = false; // a story of the record book
    bool _isFinished = false;
};

} // namespace App
