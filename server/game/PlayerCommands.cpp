/*
 * Answers what players ask about themselves: their data at login, their profile, the steps of the
 * prologue and the messages they have read. Login first brings an account up to date in a row of
 * steps and then hands it out with the login bonuses. Profile edits are tested against what the
 * player owns and then copied field by field, so that the other fields can't be set from outside.
 * The prologue keeps the furthest step and the hero's name, and opens its stories for rereading
 * once it is finished.
 */
#include "base/Codec.hpp"
#include "base/Format.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/settings/WordCheckUtil.hpp"
#include "data/user/OptionDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/player.hpp"
#include "records/protocol/sns.hpp"
#include "records/user/chara.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"
#include "server/game/Contribution.hpp"
#include "server/game/Events.hpp"
#include "server/game/GameServer.hpp"
#include "server/game/Items.hpp"
#include "server/game/LoginBonuses.hpp"
#include "server/game/Maps.hpp"
#include "server/game/Missions.hpp"
#include "server/game/People.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/Stories.hpp"
#include "server/game/StoryTours.hpp"

#include <set>

namespace Server
{

namespace
{

// The pictures that hang in every album.
void GiveFirstStills(Command& command)
{
    // A still that the player already has is passed over, so this can run at every login.
    for (const MstStillRecord& still : command.Master().Get<MstStillRecord>())
        if (still.DefaultFlag == 1 && !GetStillData(&command.User(), still.Id))
            Give(command, ItemModel{.ItemType = MstItemTypeEnum::Still, .ItemId = still.Id, .ItemCount = 1});
}

// It reports no story, but can be read again, also by whoever has skipped it.
void KeepPrologue(Command& command)
{
    // Runs at login and after every prologue report, and does nothing until the prologue is over.
    if (!IsPrologueFinish(&command.User()))
        return;
    const MasterdataAccessor& master = command.Master();
    for (const MstPrologueStepParamRecord& step : master.Get<MstPrologueStepParamRecord>())
        for (const auto& element : GetQuestElements(master.Get<MstQuestRecord>().Get(step.QuestId).get(), master))
            KeepAsRead(command, element->DramaSceneId);
}

void GetData(Command& command, const ProtocolUserPlayerDataRequest&, ProtocolUserPlayerDataResponse& response)
{
    // The steps that bring the account up to date come before the user data goes into the
    // response.
    MendStaminas(command);
    ForgetOldRecoveries(command);
    KeepPrologue(command);
    BeginMissions(command);
    GiveFirstStills(command);
    BeginEvents(command);
    BeginStoryTours(command);
    BeginContribution(command);
    OpenNewStops(command);
    FollowAnswers(command); // who answered before there was a mark has it now
    LetPeopleGrow(command); // who knew many words before they counted
    OpenStoryLeftBehind(command);
    response.UserData = command.Account->UserData;
    response.LoginBonusDataList = GiveLoginBonuses(command);
}

void SetProfile(Command& command, const ProtocolSetProfileRequest& request, ProtocolSetProfileResponse&)
{
    const ProfileData* wish = request.ProfileData;
    // A favourite style of 0 stands for none and needs no owner's check.
    if (!wish || !IsWithinLimits(*wish)
        || (wish->PublicFavoriteStyle && !GetStyleData(&command.User(), wish->PublicFavoriteStyle)))
        return command.Refuse("too long, or somebody whom the player hasn't got");
    // A picture that stays as it was isn't tested again; only a new one needs a coat that can show
    // it. The title below is treated the same way.
    if (wish->PublicFavoriteStyleImage
        && wish->PublicFavoriteStyleImage != command.User().Profile->PublicFavoriteStyleImage
        && !FindCoatOf(command, wish->PublicFavoriteStyleImage))
        return command.Refuse("a face that the player hasn't got");
    if (!IsLegible(*wish, *command.User().Profile, command.Master()))
        return command.Refuse("letters that nobody can write", ResCodeBadWord);
    if (wish->TitleId != command.User().Profile->TitleId
        && !CanWearTitle(command.User(), command.Master(), wish->TitleId))
        return command.Refuse("the title isn't the player's");
    // What is the player's own to say. Ids, levels, times and progress are the server's.
    ProfileData& profile = command.ChangeProfile();
    // Both comparisons have to come before the assignments, which overwrite the old values.
    const bool isNewName = profile.UserName != wish->UserName;
    const bool isNewFace = profile.PublicFavoriteStyleImage != wish->PublicFavoriteStyleImage;
    profile.UserName = wish->UserName;
    profile.HeroName = wish->HeroName;
    profile.Message = wish->Message;
    profile.HashTags = wish->HashTags;
    profile.PublicFavoriteStyle = wish->PublicFavoriteStyle;
    profile.PublicFavoriteStyleImage = wish->PublicFavoriteStyleImage;
    profile.TitleId = wish->TitleId;
    profile.BackgroundId = wish->BackgroundId;
    profile.PrivatePhoto = wish->PrivatePhoto;
    profile.PrivateComment = wish->PrivateComment;
    profile.PrivateCommentChara = wish->PrivateCommentChara;
    profile.CategoryFlag = wish->CategoryFlag;
    // A request without options leaves the stored ones in place.
    if (wish->OptionData)
        profile.OptionData = wish->OptionData;
    // Derived from the options that now hold, so it comes after they may have been replaced.
    profile.TwitterIsPublic = IsOn(profile.OptionData, MstOptionFlags::PublicTwitterAccount);
    // One picture that can't be set refuses the whole request, even if others before it went
    // through.
    for (const int64_t image : request.MstPlayerImageIds)
        if (!SetImage(command, image))
            return command.Refuse("a picture that the player hasn't got");
    // The flags serve as counts: 1 for a change, 0 when the value was the same.
    CountMissions(command, MstMissionActionTypeEnum::ChangePlayerName, isNewName);
    CountMissions(command, MstMissionActionTypeEnum::ChangePlayerIcon, isNewFace);
}

void GetDisplayData(Command& command, const ProtocolUserGetDisplayDataCacheRequest& request,
    ProtocolUserGetDisplayDataCacheResponse& response)
{
    // What the owner keeps from others has already been taken out of this profile.
    const auto profile = GetProfileOf(command.Game, request.TargetUserId);
    if (!profile)
        return command.Refuse("no such player", int32_t(SystemResCode::PlayerUnknown));
    response.SerializedProfileDisplayData = Pack(profile);
}

void CancelCooperation(
    Command& command, const ProtocolTwitterCancelCooperationRequest&, ProtocolTwitterCancelCooperationResponse&)
{
    ProfileData& profile = command.ChangeProfile();
    // The option for a public account isn't touched here; SetProfile derives TwitterIsPublic from
    // it again when the profile is next saved.
    profile.TwitterAccount = Text::Empty();
    profile.TwitterIsPublic = false;
}

// Whoever skips the prologue is never asked.
Text GetDefaultName(const Command& command)
{
    // An accessor of its own, because the name depends on the language of the request. Only record
    // 1 is read.
    MasterdataAccessor texts;
    command.Game.Design().ReadTexts<MstPrologueDefaultNameRecord>(command.Game.Language(), texts);
    return FieldOf(texts.Get<MstPrologueDefaultNameRecord>().Get(1), &MstPrologueDefaultNameRecord::Name);
}

// Reports within a step leave the player where the step began.
void UpdatePrologueStep(
    Command& command, const ProtocolUpdatePrologueStepRequest& request, ProtocolUpdatePrologueStepResponse& response)
{
    ProfileData& profile = command.ChangeProfile();
    // The same step may be reported again, but none below it, and it must be one that the master
    // data knows. The name is measured in UTF-16 units, so a character beyond the basic plane
    // counts as two.
    if (request.Step < profile.PrologueStep || CountUtf16(request.HeroName) > HeroNameMaxLength
        || !GetRecord(command.Master().Get<MstPrologueStepParamRecord>(), request.Step))
        return command.Refuse("a step back, or a name that is too long");
    if (!WordCheckUtil(command.Master()).IsValidWhiteListCheck(request.HeroName))
        return command.Refuse("letters that nobody can write", ResCodeBadWord);
    // The time is that of the first report of a step: reporting step 5 twice keeps the earlier
    // one.
    if (request.Step != profile.PrologueStep)
        profile.PrologueStepUpdateTime = command.Now();
    profile.PrologueStep = request.Step;
    // The default name is used only at the finish, and only if no earlier report has left a name.
    if (!request.HeroName.empty())
        SetHeroName(profile, request.HeroName);
    else if (request.Step == MstPrologueStepEnum::Finish && profile.HeroName.empty())
        SetHeroName(profile, GetDefaultName(command));
    if (request.GraphicSpec && profile.OptionData)
        profile.OptionData->GraphicSpec = *request.GraphicSpec;
    // Must follow the new step, because it looks at the stored progress to see whether the
    // prologue is finished.
    KeepPrologue(command);
    response.RewardItems = List<Ref<ItemModel>>::Empty();
}

void ReadLoginMessage(Command& command, const ProtocolUserReadLoginMessageRequest& request,
    ProtocolUserReadLoginMessageResponse& response)
{
    // Gathers the reported ids, without empty entries, for the search below.
    std::set<int64_t> read;
    for (const auto& message : request.ReadLoginMessageInfos)
        if (message)
            read.insert(message->MessageId);
    // Goes through the server's own messages for this account, so an id that isn't among them is
    // ignored, and a message already read isn't noted again.
    for (const auto& message : command.Game.LoginMessages(*command.Account))
        if (message->MessageType == UserMessageTypeEnum::Gm && !message->IsRead && read.contains(message->MessageId))
            command.Account->ReadMessages.push_back(message->MessageId);
    // Asked for again, now that ReadMessages has grown.
    response.AllLoginMessageInfos = command.Game.LoginMessages(*command.Account);
}

} // namespace

void AddPlayerCommands(GameServer& game)
{
    game.ForPlayers(GetData, SetProfile, GetDisplayData, CancelCooperation, UpdatePrologueStep, ReadLoginMessage);
}

} // namespace Server
