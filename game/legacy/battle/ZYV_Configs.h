// Whether vessels keep their full materials; without it they get the cheap replacements.
#pragma once

struct ZYV_Configs {
    static inline bool HighQualityShaders = true;
};
