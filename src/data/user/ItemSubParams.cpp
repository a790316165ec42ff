#include "data/user/ItemSubParams.hpp"

#include "records/master/item.hpp"

#include <charconv>

namespace Shared
{

namespace
{

std::string_view Find(const ItemModel* item, EnumSubParamType key)
{
    if (!item)
        return "";
    const auto found = item->SubParamDic.find(key);
    return found == item->SubParamDic.end() ? std::string_view() : found->second;
}

template <class T>
T Number(const ItemModel* item, EnumSubParamType key)
{
    const std::string_view text = Find(item, key);
    T number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

constexpr std::pair<EnumTagType, std::string_view> ItemReasonTagDictionary[] = {
    {EnumTagType::None, "なし"},
    {EnumTagType::AddInit, "ユーザー作成時"},
    {EnumTagType::AddTreasure, "ダンジョン宝箱から獲得"},
    {EnumTagType::AddEnemyDrop, "ダンジョンの敵が落とした宝箱から獲得"},
    {EnumTagType::AddEnemyGain, "敵を倒した時にもらえるゴールドと経験値"},
    {EnumTagType::WeaponDismantle, "武器分解による獲得"},
    {EnumTagType::SpiritDismantle, "精霊分解による獲得"},
    {EnumTagType::AddTutorialReward, "チュートリアルの報酬"},
    {EnumTagType::AddMapOpen, "マップ解放時"},
    {EnumTagType::AddDungeonPickedItem, "ダンジョンで拾った平置きのアイテム獲得"},
    {EnumTagType::AddAccessoryDismantle, "魔具分解による獲得"},
    {EnumTagType::Purchase, "課金による獲得"},
    {EnumTagType::MissionReward, "ミッション報酬"},
    {EnumTagType::LoginBonus, "ログインボーナス"},
    {EnumTagType::EscapeFirstClearReward, "脱出イベント初回クリア報酬"},
    {EnumTagType::EscapeDungeonClearReward, "脱出イベントダンジョンクリア報酬"},
    {EnumTagType::EscapeLastRankingReward, "脱出イベント最終ランキング報酬"},
    {EnumTagType::RescueMainReward, "救助イベントメイン要救助者救助報酬"},
    {EnumTagType::RescueLayerFirstClearReward, "救助イベント層初回クリア報酬"},
    {EnumTagType::RescueFloorFirstClearReward, "救助イベントフロア初回クリア報酬"},
    {EnumTagType::RescueLastRankingReward, "救助イベント最終ランキング報酬"},
    {EnumTagType::RescueSumPointReward, "救助イベント累計救助ポイント報酬"},
    {EnumTagType::JoinNpc, "Npc仮加入"},
    {EnumTagType::HomeEvent, "ホームイベントドラマ再生により入手"},
    {EnumTagType::GachaNormal, "ガチャで入手(通常抽選)"},
    {EnumTagType::GachaConfirm, "ガチャで入手(確定枠抽選)"},
    {EnumTagType::GachaPurchaseBonus, "ガチャ購入おまけで入手"},
    {EnumTagType::GachaObtainedBonus, "ガチャで特定キャラ獲得ボーナス"},
    {EnumTagType::AutoDismantleAddItem, "武器自動分解で獲得したリソース"},
    {EnumTagType::WdBattleReward, "蝕のバトル報酬"},
    {EnumTagType::WdWaveReward, "蝕の波参加報酬"},
    {EnumTagType::WdLastRankingReward, "蝕のランキング報酬"},
    {EnumTagType::AddBattleReward, "敵を倒した時にもらえる固定報酬"},
    {EnumTagType::Exchange, "交換所での入手"},
    {EnumTagType::ExchangeFirstBonus, "交換所初回交換ボーナス"},
    {EnumTagType::BarStampExchange, "酒場スタンプ交換による獲得"},
    {EnumTagType::UseSkipTicket, "スキップチケットを使った"},
    {EnumTagType::ExpiredTicketExchange, "期限切れチケット交換による獲得"},
    {EnumTagType::SpiritBattleExp, "精霊の経験値(バトル)"},
    {EnumTagType::SpiritLimitBreak, "精霊のLimitBreak時経験値"},
    {EnumTagType::AddSpiritUpgrade, "精霊強化時"},
    {EnumTagType::ReadDramaStill, "ドラマリードによるStill獲得"},
    {EnumTagType::QuestClear, "初回クエストクリア報酬"},
    {EnumTagType::WdWaveBookmark, "蝕の波参加基底回数達成による再生の栞報酬"},
    {EnumTagType::StarMission1, "★１の報酬"},
    {EnumTagType::StarMission2, "★２の報酬"},
    {EnumTagType::StarMission3, "★３の報酬"},
    {EnumTagType::ForceAdd, "チュートリアルクリア時に選んでなかったほうのスチルを追加など、強制的に追加したいもの"},
    {EnumTagType::PurchaseDailyBonus, "デイリージェムパック分(購入時かログイン時)"},
    {EnumTagType::OvrelReward, "OvrelReward"},
    {EnumTagType::Compensate, "GMTool補填"},
    {EnumTagType::FoodDropDrama, "食材獲得"},
    {EnumTagType::Cooking, "食材消費"},
    {EnumTagType::EscapeAchievedRankReward, "脱出イベントランク到達報酬"},
    {EnumTagType::TrialPlay, "お試しクエスト報酬"},
    {EnumTagType::CharacterBondReward, "絆報酬"},
    {EnumTagType::StoryTourEventReward, "ストーリーツアーイベント報酬"},
    {EnumTagType::StoryTourEventPointReward, "ストーリーツアーイベントポイント報酬"},
    {EnumTagType::SeasonChallengeDailyReward, "煉獄の門,デイリー報酬"},
    {EnumTagType::SeasonChallengeSeasonReward, "煉獄の門,シーズン報酬"},
    {EnumTagType::SeasonChallengeBattleReward, "煉獄の門,バトル報酬"},
    {EnumTagType::EventGachaReward, "イベントガチャ報酬"},
    {EnumTagType::MagicStoneGenerate, "魔封石生成で獲得"},
    {EnumTagType::MagicStoneRecycle, "魔封石合成で獲得"},
    {EnumTagType::GachaStepUpBonus, "ガチャで獲得。ステップアップガチャのおまけ"},
    {EnumTagType::ContributionRankReward, "貢献度イベントランク報酬"},
    {EnumTagType::ContributionLoginBonus, "貢献度イベントのログインボーナス報酬"},
    {EnumTagType::UseCollection, "アイテム回収"},
    {EnumTagType::UseWeaponUpgrade, "武器強化で使用"},
    {EnumTagType::UseSpiritUpgrade, "精霊強化で使用"},
    {EnumTagType::UseBookmark, "栞(運命やり直し)で使用"},
    {EnumTagType::UseGacha, "ガチャで使用"},
    {EnumTagType::UseAbilityPanel, "アビリティパネルリセットで使用"},
    {EnumTagType::UseExchange, "交換所で使用"},
    {EnumTagType::UseStaminaRecover, "スタミナ回復で使用"},
    {EnumTagType::UseCamp, "キャンプで消費"},
    {EnumTagType::UseRarityBreak, "限界突破で使用"},
    {EnumTagType::UseBattle, "バトルで使った"},
    {EnumTagType::UseSpiritEvolution, "精霊進化で使用"},
    {EnumTagType::UseSpiritAddMaxLv, "精霊Lv上限解放で使用"},
    {EnumTagType::UseEventGacha, "イベントガチャで使用"},
    {EnumTagType::UseContinue, "コンテニューで使用"},
    {EnumTagType::GachaTestNormal, "ガチャシミュレータによる抽選(通常)"},
    {EnumTagType::GachaTestConfirm, "ガチャシミュレータによる抽選(確定)"},
    {EnumTagType::Debug, "デバッグで数調整の為"},
};

} // namespace

std::string_view GetReasonText(EnumTagType tag)
{
    for (const auto& [known, text] : ItemReasonTagDictionary)
        if (known == tag)
            return text;
    return "";
}

int64_t GetTargetCharaId(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::TargetCharaId); }
int64_t GetKeyCharaBonusCharaId(const ItemModel* item)
{
    return Number<int64_t>(item, EnumSubParamType::KeyCharaBonusCharaId);
}
int64_t GetCharaBonusExp(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::CharaBonusExp); }
int64_t GetWeaponIdx(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::WeaponIdx); }
int64_t GetTreasureModelId(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::TreasureModelId); }
int32_t GetGachaLinkNumber(const ItemModel* item) { return Number<int32_t>(item, EnumSubParamType::GachaLinkNumber); }
bool IsNew(const ItemModel* item) { return Find(item, EnumSubParamType::IsNew) == "True"; }

void SetCommon(ItemModel& item, EnumSubParamType key, int64_t value) { item.SubParamDic[key] = std::to_string(value); }
void SetCommon(ItemModel& item, EnumSubParamType key, bool value)
{
    item.SubParamDic[key] = std::string(value ? "True" : "False");
}

void SetKeyCharaBonusCharaId(ItemModel& item, int64_t charaId)
{
    SetCommon(item, EnumSubParamType::KeyCharaBonusCharaId, charaId);
}
void SetWeaponIdx(ItemModel& item, int64_t weaponIdx) { SetCommon(item, EnumSubParamType::WeaponIdx, weaponIdx); }
void SetWeaponGrade(ItemModel& item, int64_t grade) { SetCommon(item, EnumSubParamType::WeaponGrade, grade); }
void SetAccessoryIdx(ItemModel& item, int64_t idx) { SetCommon(item, EnumSubParamType::AccessoryIdx, idx); }
void SetSpiritIdx(ItemModel& item, int64_t idx) { SetCommon(item, EnumSubParamType::SpiritIdx, idx); }
void SetTreasureModelId(ItemModel& item, int64_t id) { SetCommon(item, EnumSubParamType::TreasureModelId, id); }
void SetLottery(ItemModel& item, bool isDrawn) { SetCommon(item, EnumSubParamType::LotteryFlag, isDrawn); }
void SetExchangeIds(ItemModel& item, int64_t exchangeId, int64_t exchangeSubId)
{
    SetCommon(item, EnumSubParamType::ExchangeId, exchangeId);
    SetCommon(item, EnumSubParamType::ExchangeSubId, exchangeSubId);
}

} // namespace Shared
