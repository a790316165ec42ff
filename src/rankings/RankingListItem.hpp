#pragma once
#include "kit/events/RankingDetailPartyListItem.hpp"
#include "kit/events/RankingNumber.hpp"
#include "kit/events/RankingScoreItem.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/players/TitleIcon.hpp"
#include "records/user/ranking_names.hpp"

#include <array>

namespace App
{

// Somebody's place in a ranking, with who they are or with their crew: rankings/RankingListItem.json
class RankingListItem final : public QelComponent
{
public:
    enum class DispUserInfoMode
    {
        Normal,
        Party,
        EscapeDeepParty, // one for each layer of an escape
        EscapeMiddleParty,
        EscapeSurfaceParty
    };
    struct Setting
    {
        MstEventTypeEnum EventType{};
        int64_t EventId = 0;
        int32_t DayOfWeek = -1; // from Sunday, 0; -1 for the whole season
        DispUserInfoMode UserInfoMode{};
        MstSeasonChallengeRankTypeEnum SeasonChallengeRank{}; // takes the number's place
        bool ProfileEnable = false;
        Ref<RankingDisplayData> DisplayData;
        Callback<void(RankingListItem*)> OnClickSns, OnClickProfile;
    };

    void Setup(const Setting& setting); // hidden when nobody can tell whose row it is
    int64_t GetUserId() const;

    static constexpr size_t PartyLength = 6;
    using Party = std::array<Ref<RankingPartyUnitData>, PartyLength>; // none: nobody stands there
    static Party GetParty(const RankingPartysData* parties, MstEventTypeEnum eventType, DispUserInfoMode mode);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    bool IsPartyShown(const RankingDisplayUserData& user) const;
    void ShowParty(const RankingDisplayUserData& user);
    void ShowUser(const RankingDisplayUserData& user);
    void ShowEntryCondition();

    Handle<RankingNumber> _rankingNumber;
    Handle<RankingScoreItem> _scoreItem;
    Handle<SceneObject> _normalRoot, _partyRoot, _partition; // before those who wait behind the others
    Handle<Label> _entryCondition, _nameText;
    Handle<AppButton> _snsButton, _snsNewButton, _profileButton;
    Handle<ContributionRankIcon> _contributionRankIcon;
    Handle<CharacterIcon> _characterIcon;
    Handle<TitleIcon> _titleIcon;
    Handle<ColorContainer> _nameColorContainer;
    std::vector<Handle<RankingDetailPartyListItem>> _partyItems;
    Setting _setting;
    Colour _nameColor;
};

} // namespace App
