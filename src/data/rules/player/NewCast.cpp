/*
 * Adds characters and styles to the user data, for keeps or as guests. The create functions return
 * what the user already holds, so asking twice neither adds a second record nor resets the first.
 * A guest goes through CreateGuestChara, which may raise the level, and then gets a style with the
 * status Temporary.
 */
#include "data/rules/player/NewCast.hpp"

#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace Shared
{

Ref<CharaData> CreateCharaData(UserData& user, const MasterdataAccessor& master, int64_t charaId)
{
    if (const auto held = GetCharaData(&user, charaId))
        return held;
    const auto chara = MakeRef<CharaData>();
    chara->CharaId = charaId;
    chara->Lv = 1;
    // The experience is that for the next level, here 2; a raised guest gets it for level + 1.
    chara->NextExp = CalcCharaLv::GetNeedExp(master, charaId, 2);
    SetCharaData(user, chara);
    return chara;
}

Ref<PlayerStyleData> CreateStyleData(
    UserData& user, const MasterdataAccessor& master, int64_t styleId, PlayerStyleData::JoinStatus joinStatus)
{
    if (const auto held = GetStyleData(&user, styleId))
        return held;
    const auto row = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // Null for a style without a master row, and nothing is stored.
    if (!row)
        return {};
    const auto style = MakeRef<PlayerStyleData>();
    style->StyleId = styleId;
    style->CurJoinStatus = joinStatus;
    style->InitRarityWhenAcquisition = row->InitRarityId;
    style->ImageId = GetDefaultImageId(row, master, row->InitRarityId);
    SetStyleData(user, style);
    return style;
}

// One joined style of the character is enough, whichever it is.
bool HasJoined(const UserData& user, const MasterdataAccessor& master, int64_t charaId)
{
    return std::ranges::any_of(user.PlayerStyles,
        [&](const auto& held)
        {
            const auto row = master.Get<MstPlayerStyleRecord>().Get(held->StyleId);
            return IsJoined(held.get()) && row && row->CharaId == charaId;
        });
}

Ref<CharaData> CreateGuestChara(UserData& user, const MasterdataAccessor& master, const MstPlayerStyleRecord& style,
    MstQuestDifficultyEnum difficulty)
{
    const auto chara = CreateCharaData(user, master, style.CharaId);
    const int32_t level = difficulty > MstQuestDifficultyEnum::Origin ? style.NpcLevelAnother : style.NpcLevelOrigin;
    // A guest's level only ever goes up, and a character who has joined keeps their own.
    if (level <= chara->Lv || HasJoined(user, master, style.CharaId))
        return chara;
    // Changes a copy, so whoever still holds the earlier record doesn't see its level change.
    const auto grown = MakeRef<CharaData>(*chara);
    grown->Lv = level;
    grown->NextExp = CalcCharaLv::GetNeedExp(master, chara->CharaId, level + 1);
    SetCharaData(user, grown);
    return grown;
}

Ref<PlayerStyleData> CreateGuestData(UserData& user, const MasterdataAccessor& master,
    const MstPlayerStyleRecord& style, MstQuestDifficultyEnum difficulty)
{
    CreateGuestChara(user, master, style, difficulty);
    // A style already held keeps its status and doesn't become Temporary.
    return CreateStyleData(user, master, style.Id, PlayerStyleData::JoinStatus::Temporary);
}

} // namespace Shared
