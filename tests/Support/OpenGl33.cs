using Lampwarren.Engine.Platform;

namespace Lampwarren.Tests.Support;

/// <summary>
/// A driver that knows nothing newer than OpenGL 3.3. Real ones know more, so a call that fails elsewhere works here: some
/// overloads are other functions. Look a missing one up before you add it.
/// </summary>
internal static class OpenGl33
{
    private static readonly HashSet<string> Known = [.. """
        glActiveTexture glAttachShader glBindBuffer glBindFramebuffer glBindTexture glBindVertexArray glBlendFunc glBufferData
        glClear glClearColor glClearDepth glColorMask glCompileShader glCopyTexSubImage3D glCreateProgram glCreateShader
        glDeleteFramebuffers glDeleteShader glDeleteTextures glDepthFunc glDepthMask glDepthRange glDetachShader glDisable
        glDrawElements glEnable glEnableVertexAttribArray glFramebufferTexture2D glFramebufferTextureLayer glGenBuffers
        glGenFramebuffers glGenTextures glGenVertexArrays glGetProgramInfoLog glGetProgramiv glGetShaderInfoLog glGetShaderiv
        glGetUniformLocation glLinkProgram glPixelStorei glReadPixels glScissor glShaderSource glTexImage2D glTexImage3D
        glTexParameteri glTexSubImage2D glTexSubImage3D glUniform1f glUniform1i glUniform2f glUniform3f glUniform4f glUniform4fv
        glUseProgram glVertexAttribPointer glViewport
        """.Split()];

    public static nint Find(string function) => Known.Contains(function) ? GlContext.FindFunction(function) : 0;
}
