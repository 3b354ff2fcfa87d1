using SDL;

namespace Engine;

/// <summary>The language that the player has chosen for the whole computer.</summary>
public static unsafe class SystemLanguage
{
    /// <summary>As "ja"; "" when the system doesn't say. It works without a window.</summary>
    public static string Get()
    {
        int count;
        SDL_Locale** wanted = SDL3.SDL_GetPreferredLocales(&count);
        if (wanted == null) return "";
        string language = count > 0 ? System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)wanted[0]->language) ?? "" : "";
        SDL3.SDL_free(wanted);
        return language;
    }
}
