#include "sharedlogic/tables/DefinitionsUtils.h"

namespace DefinitionsUtils {

void UpdateDefinitions(const DefsData& data, IGameDefinitions& definitions) {
    Map<String, String> pages;
    for (int i = 0; i < data.PageName.Count(); ++i)
        pages.Set(data.PageName[i], data.Json[i]); // a later page of one name counts
    definitions.ReadPages(pages);
}

} // namespace DefinitionsUtils
