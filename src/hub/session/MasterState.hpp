#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/account_names.hpp"
#include "records/protocol/master_data.hpp"

namespace App
{

// Which design data the client plays with, and when they are fetched: whatever an answer of the server builds on stands
// before anybody hears of the answer.
class MasterState : public virtual HubBase
{
public:
    Text MasterVersion; // a decimal number; empty before any were installed
    List<Ref<MasterHash>> MasterHashList = List<Ref<MasterHash>>::Empty(); // each table's, as last received
    bool IsMasterReceived = false; // of some version of the server's

    void LoadMasterCache(); // what the last run has left; once

    bool IsNeedUpdateMasterData(const Text& target) const;
    // From now on texts come in that language: those that the app brings along at once, the others with the next login.
    void ChangeLanguage(LanguageType language);
    // Installs the tables of that version; without one, of whatever version the server has.
    Routine UpdateMaster(Text targetVersion = {});

protected:
    MasterState();
    void InitMasterData();

private:
    void ChangeMasterCache(const std::string& masterCachePath);
    // What was kept of the tables that the app brings along: all of it, or what is older than the app's own.
    static void ForgetBuiltInTables(bool isOnlyOlder = false);
    bool InstallMaster(const ProtocolCmdMasterDataResponse& answer);

    bool _startedLoadMasterCache = false;
};

} // namespace App
