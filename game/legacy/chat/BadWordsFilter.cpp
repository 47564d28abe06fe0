/*
 * Decides about one word at a time by reducing it to a bare form and looking that form up in two
 * constant lists. The English list is asked first, the Russian one when that has no match. Only a
 * whole entry counts: "class" passes although "ass" is listed, and "scrap" passes although "crap"
 * is. The lists are fixed when the program is built and a call changes nothing outside its own
 * copy of the word, so there is no state to prepare and no order of calls to keep.
 */
#include "game/legacy/chat/BadWordsFilter.h"

#include <algorithm>

// clang-format off
static constexpr std::string_view english[] = {
    "arsehole", "arseholes", "asshole", "assholes", "asswipe", "asswipes", "bastard", "bastards", "bellend",
    "bellends", "bimbo", "bimbos", "blowjob", "blowjobs", "boner", "boners", "boob", "boobs", "bugger",
    "buggers", "butthole", "buttholes", "clit", "clits", "cock", "cocks", "cocksucker", "cocksuckers", "cunt",
    "cunts", "dick", "dicks", "dickhead", "dickheads", "dildo", "dildos", "dipshit", "dipshits", "douche",
    "douches", "douchebag", "douchebags", "dumbass", "dumbasss", "fucker", "fuckers", "fuckface", "fuckfaces",
    "fuckwit", "fuckwits", "handjob", "handjobs", "hooker", "hookers", "jackass", "jackasss", "jerkoff",
    "jerkoffs", "knobhead", "knobheads", "motherfucker", "motherfuckers", "nutsack", "nutsacks", "orgasm",
    "orgasms", "pecker", "peckers", "pervert", "perverts", "prick", "pricks", "scumbag", "scumbags", "shitbag",
    "shitbags", "shithead", "shitheads", "skank", "skanks", "slag", "slags", "slut", "sluts", "tit", "tits",
    "tosser", "tossers", "turd", "turds", "twat", "twats", "wanker", "wankers", "whore", "whores", "arse",
    "arses", "ballsack", "ballsacks", "fuck", "fucked", "fucking", "piss", "pissed", "pissing", "wank",
    "wanked", "wanking", "bitch", "bitched", "bitching", "bonk", "bonked", "bonking", "screw", "screwed",
    "screwing", "hump", "humped", "humping", "shit", "shits", "shitty", "shitting", "bullshit", "horseshit",
    "batshit", "apeshit", "bollocks", "crap", "crappy", "damn", "goddamn", "bitches", "bitchy", "slutty",
    "pussy", "pussies", "porn", "porno", "pornography", "hentai", "cum", "cumshot", "jizz", "spunk", "wtf",
    "stfu", "gtfo", "milf", "horny", "orgy", "nympho", "fellatio", "cunnilingus", "masturbate", "clusterfuck",
    "fuckup", "fuckboy", "smegma", "fuck you", "fuck off", "fuck it", "fuck this", "fuck that", "fuck them",
    "fuck him", "fuck her", "fuck yourself", "fuck everyone", "fuck everything", "screw you", "screw off",
    "screw it", "screw this", "screw that", "screw them", "screw him", "screw her", "screw yourself",
    "screw everyone", "screw everything", "damn you", "damn off", "damn it", "damn this", "damn that",
    "damn them", "damn him", "damn her", "damn yourself", "damn everyone", "damn everything", "sod you",
    "sod off", "sod it", "sod this", "sod that", "sod them", "sod him", "sod her", "sod yourself",
    "sod everyone", "sod everything", "bugger you", "bugger off", "bugger it", "bugger this", "bugger that",
    "bugger them", "bugger him", "bugger her", "bugger yourself", "bugger everyone", "bugger everything",
    "stuff you", "stuff off", "stuff it", "stuff this", "stuff that", "stuff them", "stuff him", "stuff her",
    "stuff yourself", "stuff everyone", "stuff everything", "stupid ass", "stupid asshole", "stupid bastard",
    "stupid bitch", "stupid cunt", "stupid dick", "stupid fuck", "stupid prick", "stupid shit", "stupid twat",
    "stupid wanker", "dumb ass", "dumb asshole", "dumb bastard", "dumb bitch", "dumb cunt", "dumb dick",
    "dumb fuck", "dumb prick", "dumb shit", "dumb twat", "dumb wanker", "fucking ass", "fucking asshole",
    "fucking bastard", "fucking bitch", "fucking cunt", "fucking dick", "fucking fuck", "fucking prick",
    "fucking shit", "fucking twat", "fucking wanker", "little ass", "little asshole", "little bastard",
    "little bitch", "little cunt", "little dick", "little fuck", "little prick", "little shit", "little twat",
    "little wanker", "filthy ass", "filthy asshole", "filthy bastard", "filthy bitch", "filthy cunt",
    "filthy dick", "filthy fuck", "filthy prick", "filthy shit", "filthy twat", "filthy wanker", "ass", "asses",
    "badass", "fatass", "smartass", "lardass", "arsewipe", "assclown", "assface", "asshat", "buttface",
    "buttplug", "cockhead", "cockface", "cuntface", "dickface", "dickwad", "dickweed", "fuckhead", "fuckhole",
    "fucknut", "fuckoff", "fucktoy", "jerkwad", "knobend", "numbnuts", "pisshead", "pissoff", "shitface",
    "shithole", "shitstain", "shitstorm", "shite", "sodding", "titties", "titty", "tosspot", "twatwaffle",
    "wankstain", "whorehouse", "arsehead", "bumhole", "cockup", "crapper", "dickless", "dumbfuck", "dumbshit",
    "effing", "feck", "fecking", "fuk", "fuking", "fuq", "phuck", "schlong", "shag", "shagged", "shagging",
    "sh1t", "b1tch", "a55", "fuck3r", "jack-off", "butt-head"};
// Cyrillic words come first, Russian words in Latin letters after them, such as "suka" and
// "zhopa". The lookup does not reduce a word to its stem, so each case form needs an entry of its
// own: "мудак", "мудака" and "мудаку" are three entries, and a form left out is not found through
// its neighbours. Entries are compared as they stand, so a new one must be in lower case to equal
// the lowered word.
static constexpr std::string_view russian[] = {
    "мудака", "мудаку", "мудаком", "мудакам", "мудаками", "мудила", "мудилу", "мудилом", "мудилам", "мудилами",
    "ублюдка", "ублюдку", "ублюдком", "ублюдкам", "ублюдками", "урода", "уроду", "уродом", "уродам", "уродами",
    "дебила", "дебилу", "дебилом", "дебилам", "дебилами", "кретина", "кретину", "кретином", "кретинам",
    "кретинами", "засранца", "засранцу", "засранцом", "засранцам", "засранцами", "говнюка", "говнюку",
    "говнюком", "говнюкам", "говнюками", "гондона", "гондону", "гондоном", "гондонам", "гондонами", "долбоеба",
    "долбоебу", "долбоебом", "долбоебам", "долбоебами", "хуесоса", "хуесосу", "хуесосом", "хуесосам",
    "хуесосами", "уебка", "уебку", "уебком", "уебкам", "уебками", "пиздюка", "пиздюку", "пиздюком", "пиздюкам",
    "пиздюками", "бля", "блядь", "бляди", "блядство", "блять", "сука", "суки", "суке", "сучка", "сучара", "хуй",
    "хуя", "хую", "хуем", "хуйня", "хуево", "нахуй", "похуй", "охуеть", "пизда", "пизды", "пизде", "пизду",
    "пиздец", "пиздеж", "ебать", "ебал", "ебаный", "ебанутый", "заебал", "заебись", "выебон", "говно", "говна",
    "дерьмо", "жопа", "жопы", "жопу", "мудак", "ублюдок", "засранец", "гондон", "долбоеб", "уебок", "мразь",
    "мрази", "шлюха", "шлюхи", "залупа", "манда", "дрочить", "срать", "blya", "blyad", "blyat", "bljad", "suka",
    "suki", "suchka", "suchara", "cyka", "hui", "huy", "xuy", "xyu", "huinya", "huynya", "huevo", "nahui",
    "nahuy", "pohui", "pohuy", "ohuet", "huesos", "pizda", "pizdy", "pizdu", "pizdec", "pizdets", "pizdezh",
    "pizduk", "ebat", "ebal", "ebany", "ebanuty", "yebat", "zaebal", "zaebis", "uebok", "uebki", "dolboeb",
    "dolboyob", "govno", "gavno", "govnuk", "dermo", "zhopa", "jopa", "zhopu", "mudak", "mudaki", "mudila",
    "ubludok", "ublyudok", "zasranec", "zasranets", "gondon", "gandon", "mraz", "mrazi", "shluha", "shlyukha",
    "zalupa", "drochit", "srat", "urod", "urody", "debil", "debily", "kretin", "svoloch", "padla", "tvar",
    "gnida"};
// clang-format on

bool BadWordsFilter::IsBadWord(const String& word) {
    // The changes are made to a copy, so the caller's word keeps its blanks and digits. The case
    // has to be lowered because the comparison below is exact: "CRAP" would otherwise miss the
    // entry "crap".
    std::string letters = word.ToLower().Std();
    // Takes these characters out wherever they stand, not just at the ends: "Cra-4 p" becomes
    // "crap". A digit is dropped, not read as the letter it resembles, so "cr4p" becomes "crp",
    // which is not listed. A word of digits alone ends up empty and is not rude, as neither list
    // has an empty entry. The test goes byte by byte; in UTF-8 the bytes of a Cyrillic letter are
    // all 0x80 or above, so none is taken for a blank, a hyphen or a digit.
    std::erase_if(letters, [](char c) { return c == ' ' || c == '-' || (c >= '0' && c <= '9'); });
    // Each scan compares the whole string with every entry of its list and goes on after a match,
    // so the cost grows with the length of the lists. An entry listed twice does no harm, since
    // only a count above zero matters. The Russian list is not scanned once the English one has a
    // match.
    return std::ranges::count(english, letters) > 0 || std::ranges::count(russian, letters) > 0;
}
