/** The page of the platform behind the operator, for those who want an app for their own city. */
export const partnersPage = `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width, initial-scale=1" />
  <title>商务合作</title>
  <style>
    body { margin: 0; font: 16px/1.7 system-ui, sans-serif; color: #333; background: #fff }
    header { padding: 48px 24px; text-align: center; color: #fff; background: linear-gradient(135deg, #ffa04d, #f3701f) }
    h1 { margin: 12px 0 0; font-size: 26px }
    header p { margin: 4px 0 0; opacity: 0.9 }
    main { padding: 8px 24px 40px }
    h2 { margin: 28px 0 4px; font-size: 18px; color: #f3701f }
    main p { margin: 0 }
  </style>
  <header>
    <img src="/icon.svg" width="72" height="72" alt="" />
    <h1>为您的城市做一个应用</h1>
    <p>外卖 · 跑腿 · 代驾 · 便民</p>
  </header>
  <main>
    <h2>开通快</h2>
    <p>应用、商家端、骑手端和后台一起交付，最快7天上线。</p>
    <h2>自己做主</h2>
    <p>品牌、配送费和活动都由您来定，收入直接进入您的账户。</p>
    <h2>有人陪跑</h2>
    <p>从第一家店、第一位骑手开始，由有经验的同事一对一协助。</p>
  </main>
</html>`
