/*
 * Builds one page with the notices of one kind that are valid now, first in English, then in
 * Japanese. For each language the texts are read, filtered by kind and period, sorted by priority
 * and turned into paragraphs. A page name that fits no kind gives two empty sections, not an
 * error.
 */
#include "server/blog/NoticeBoard.hpp"

#include "data/rules/common/Sorted.hpp"
#include "records/master/web.hpp"
#include "server/blog/EscapeHtml.hpp"
#include "server/blog/Microblog.hpp"

namespace Server
{

HttpServer::Answer ShowNotices(GameServer& game, std::string_view page)
{
    // Needed only for its context, which judges whether a notice is within its period.
    const Command command(game, nullptr);
    std::string content;
    for (const char* language : {"en", "ja"})
    {
        // A fresh accessor for each language, so that the texts of one can't turn up in the
        // other's section.
        MasterdataAccessor texts;
        game.Design().ReadTexts<MstWebInfoRecord>(language, texts);
        const auto notices = Sorted(texts.Get<MstWebInfoRecord>().FindAll(
                                        [&](const auto& notice)
                                        {
                                            return NameOf(notice.InfoType) == page
                                                && command.Context().IsWithinPeriod(notice.Start, notice.End);
                                        }),
            &MstWebInfoRecord::Priority);
        content += "<section lang=\"" + std::string(language) + "\">\n";
        for (const auto& notice : notices)
        {
            const std::string text = EscapeHtml(notice->Text);
            content += notice->LinkPath.empty()
                ? "<p>" + text + "</p>\n"
                : "<p><a href=\"" + EscapeHtml(notice->LinkPath) + "\">" + text + "</a></p>\n";
        }
        content += "</section>\n";
    }
    return Microblog::MakePage("Hovra", content);
}

} // namespace Server
